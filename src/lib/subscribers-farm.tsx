import { createContext, type ReactNode, use } from 'react'

const Context = createContext(false)

/**
 * Stands around a subscriber's farm that the operator's administrator has opened. The server answers
 * for the subscriber where a request names the farm; tables and other lists answer for the operator.
 */
export const InSubscribersFarm = ({ children }: { children: ReactNode }) => (
  <Context value={true}>{children}</Context>
)

export const useInSubscribersFarm = () => use(Context)

export const SUBSCRIBERS_OWN = 'هذه البيانات يراها المشترك من حسابه فقط'
