/*
 * Renders the heading row of a tab: the title with its count, and a button that opens or closes a
 * form if the caller gives it a handler.
 */
import { StyleSheet } from 'react-native'
import { Button } from '@/ui/button'
import { Heading } from '@/ui/heading'
import { Row } from '@/ui/layout'

type TabHeadingProps = {
  /**
   * A count of 0 is shown as (0), while an undefined count leaves the title alone.
   */
  title: string
  /** Missing while it is unknown. */
  count: number | undefined
  /**
   * Turns the button into a cancel button; without onToggle it has no effect.
   */
  adding?: boolean
  /** Opens and closes the form for one more. */
  onToggle?: () => void
}

export const TabHeading = ({ title, count, adding, onToggle }: TabHeadingProps) => (
  <Row style={styles.heading}>
    <Heading title={count === undefined ? title : `${title} (${count})`} />
    {onToggle ? (
      <Button
        size="sm"
        variant={adding ? 'outline' : 'primary'}
        label={adding ? 'إلغاء' : '+ إضافة'}
        onPress={onToggle}
      />
    ) : null}
  </Row>
)

/**
 * The minimum height applies with or without the button.
 */
const styles = StyleSheet.create({ heading: { justifyContent: 'space-between', minHeight: 36 } })
