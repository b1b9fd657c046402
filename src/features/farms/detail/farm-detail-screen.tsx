type FarmDetailScreenProps = {
  farmId: string
  visible: boolean
  onClose: () => void
}

/** The page on which one farm is looked at and worked on. */
export function FarmDetailScreen(_props: FarmDetailScreenProps) {
  return null
}
