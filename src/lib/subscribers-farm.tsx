import { createContext, type ReactNode, use } from 'react'

const Context = createContext<string | undefined>(undefined)

type SubscribersFarmProps = { subscriptionId: string; children: ReactNode }

/**
 * Wraps a subscriber's farm that an administrator of the operator has opened. Requests that name
 * the farm return the subscriber's data; tables and other lists return the operator's.
 */
export const SubscribersFarm = ({ subscriptionId, children }: SubscribersFarmProps) => (
  <Context value={subscriptionId}>{children}</Context>
)

/** The subscriber whose farm is open, if it isn't the person's own company. */
export const useFarmsSubscriber = () => use(Context)

export const SUBSCRIBERS_OWN = 'هذه البيانات يراها المشترك من حسابه فقط'
