/** The columns of `notifications` that the app loads. */
export type AppNotification = {
  id: string
  type: string
  title: string | null
  body: string | null
  data: Record<string, unknown> | null
  read_at: string | null
  created_at: string
}
