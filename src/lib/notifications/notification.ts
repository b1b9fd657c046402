/** A row of `notifications`, as it is read. */
export type AppNotification = {
  id: string
  type: string
  title: string | null
  body: string | null
  data: Record<string, unknown> | null
  read_at: string | null
  created_at: string
}
