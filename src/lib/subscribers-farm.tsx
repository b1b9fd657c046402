import { createContext, type ReactNode, use } from 'react'

const Context = createContext<string | undefined>(undefined)

type SubscribersFarmProps = { subscriptionId: string; children: ReactNode }

/**
 * Stands around a subscriber's farm that the operator's administrator has opened. The server answers
 * for the subscriber where a request names the farm; tables and other lists answer for the operator.
 */
export const SubscribersFarm = ({ subscriptionId, children }: SubscribersFarmProps) => (
  <Context value={subscriptionId}>{children}</Context>
)

/** The subscriber whose farm is open, if it isn't the person's own company. */
export const useFarmsSubscriber = () => use(Context)

export const SUBSCRIBERS_OWN = 'هذه البيانات يراها المشترك من حسابه فقط'
