import { DetailRow } from '../detail-row'

type HarvestRowProps = { label: string; value: string | number; icon?: string }

/** A line of the report; its icon is an emoji. */
export const HarvestRow = ({ label, value, icon }: HarvestRowProps) => (
  <DetailRow label={icon ? `${icon} ${label}` : label} value={value} />
)
