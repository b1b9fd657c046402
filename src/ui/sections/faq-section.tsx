/*
 * Draws questions in a list, each with an answer that unfolds when its card is pressed. Every card
 * holds its own open state, so opening one leaves the others as they are.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { Card } from '../card'
import { Icon } from '../icon'
import { Text } from '../text'
import { ListBlock } from './block-parts'
import type { BlockProps } from './stored-fields'

/**
 * Entries are keyed by their position, so the open state belongs to a place in the list and not to
 * a question's text.
 */
export function FAQSection({ title, content }: BlockProps) {
  return (
    <ListBlock title={title}>
      {content.items.map((item, place) => (
        <FAQItem
          key={place}
          question={item.shownText('question')}
          answer={item.shownText('answer')}
        />
      ))}
    </ListBlock>
  )
}

function FAQItem({ question, answer }: { question: string; answer: string }) {
  // Cards start closed. The answer is mounted only while open, and the same flag turns the chevron
  // and tells screen readers whether the card is expanded.
  const [open, setOpen] = useState(false)
  return (
    <Card
      elevation="none"
      padding={14}
      onPress={() => setOpen(!open)}
      accessibilityState={{ expanded: open }}
      style={styles.card}
    >
      <View style={styles.question}>
        <Text weight="bold" style={styles.text}>
          {question}
        </Text>
        <Icon name={open ? 'chevron-up' : 'chevron-down'} size={18} color="mutedForeground" />
      </View>
      {open && <Text color="mutedForeground">{answer}</Text>}
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: 8 },
  question: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  text: { flex: 1 },
})
