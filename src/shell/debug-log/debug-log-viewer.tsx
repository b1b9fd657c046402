export function DebugLogViewer(_props: { visible: boolean; onClose: () => void }) {
  return null
}
