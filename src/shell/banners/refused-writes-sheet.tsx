/*
 * Lists the writes that were given up and offers the ways out that each one allows. While the
 * sheet is visible it reads them from the offline store and reads again at every change of the
 * queue, so the buttons only change the store and the list follows by itself. When nothing is
 * left, the sheet asks its owner to close it. Each card shows the reason, the values entered and
 * any writes that were given up along with it.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import type { DescribedWrite, ListedWrite } from '@/lib/offline/queued-mutation'
import { useReopenAction } from '@/lib/offline/reopeners'
import {
  discard,
  readRefusedWrites,
  sendAgain,
  sendWithoutStep,
  subscribeToQueue,
} from '@/lib/offline/store'
import { useSupportMode } from '@/lib/support-mode'
import { BottomSheet } from '@/ui/sheets/bottom-sheet'
import { Button } from '@/ui/button'
import { Card } from '@/ui/card'
import { Colors } from '@/ui/colors'
import { platformConfirm } from '@/ui/sheets/dialogs'
import { formatDate } from '@/ui/format'
import { Text } from '@/ui/text'
import { useWriteDescription } from './write-description'

type RefusedWritesSheetProps = { visible: boolean; onClose: () => void }

/** The writes of this phone that were given up, each with what can be done about it. */
export function RefusedWritesSheet({ visible, onClose }: RefusedWritesSheetProps) {
  const [writes, setWrites] = useState<ListedWrite[]>([])
  // An effect event sees the newest `onClose` without being a dependency, so a parent that passes
  // a new function on each render doesn't cause a new subscription. An empty result leaves the
  // last writes in state, and the sheet keeps its content while it closes.
  const show = useEffectEvent((refused: ListedWrite[]) =>
    refused.length ? setWrites(refused) : onClose(),
  )
  // A hidden sheet neither reads nor listens. The first read is needed because the subscription
  // only tells of later changes.
  useEffect(() => {
    if (!visible) return
    const read = () => void readRefusedWrites().then(show)
    read()
    return subscribeToQueue(read)
  }, [visible])

  // Writes that may be booked are sent again only one by one, after somebody has looked for them.
  const resendable = writes.filter(({ canSendAgain, mayBeBooked }) => canSendAgain && !mayBeBooked)
  // One uncertain write is enough to change the title and subtitle for the whole sheet: "not
  // accepted" would be untrue of a write that the server may have booked.
  const isAnyUncertain = writes.some(({ mayBeBooked }) => mayBeBooked)
  return (
    <BottomSheet
      visible={visible}
      onClose={onClose}
      title={isAnyUncertain ? 'تغييرات تحتاج إلى مراجعة' : 'تغييرات لم تُحفظ'}
      subtitle={`${isAnyUncertain ? 'لم يؤكدها' : 'لم يقبلها'} الخادم، وتبقى على هذا الهاتف حتى تقرّر`}
      footer={
        resendable.length > 1 && (
          <Button
            label="إعادة إرسال الكل"
            variant="outline"
            onPress={() => resendable.forEach(({ id }) => void sendAgain(id))}
          />
        )
      }
    >
      {writes.map((write) => (
        <RefusedCard key={write.id} write={write} onLeave={onClose} />
      ))}
    </BottomSheet>
  )
}

/**
 * One write with its followers. The flags on the write decide which buttons appear, and several
 * can appear together; discarding is offered in every case.
 */
function RefusedCard({ write, onLeave }: { write: ListedWrite; onLeave: () => void }) {
  const { action, name } = useWriteDescription(write)
  // A write without a known name is titled by its action, which is then left out of the line below
  // so that it doesn't stand there twice.
  const title = name || action
  const reopen = useReopenAction(write)
  // In support mode the reopened form would offer the farms and people of the viewed company.
  const { isSupportMode } = useSupportMode()
  // Discarding deletes the only copy of what was entered, so it is confirmed first. The wording
  // differs for a write that may be booked, since nobody can promise that it won't reach the
  // server.
  const askToDiscard = () =>
    platformConfirm(
      'تجاهل التغيير',
      `سيُحذف ما أدخلته في «${title}» من هذا الهاتف ${write.mayBeBooked ? 'ولن يُرسل مرة أخرى' : 'ولن يصل إلى الخادم'}.`,
      () => void discard(write.id),
      'تجاهل',
      true,
    )

  return (
    <Card role="group" aria-label={title} padding={12} style={styles.card}>
      <View>
        <Text weight="bold" size={15}>
          {title}
        </Text>
        <Text size={12} color="mutedForeground">
          {[name && action, formatDate(new Date(write.queuedAt))].filter(Boolean).join(' · ')}
        </Text>
      </View>
      {write.mayBeBooked && (
        <Text size={13} weight="bold" style={[styles.reason, styles.uncertain]}>
          ربما سُجّل هذا في الخادم. ابحث عنه أولاً، ولا تُعد إرساله إلا إن لم تجده.
        </Text>
      )}
      {(!write.mayBeBooked || !!write.error) && (
        <Text size={13} color="danger" style={styles.reason}>
          {write.error || 'لم يذكر الخادم السبب'}
        </Text>
      )}
      <EnteredValues write={write} />
      <Undescribed writes={[write, ...write.followers]} />
      {write.followers.map((other) => (
        <FollowingWrite key={other.id} write={other} />
      ))}
      {write.replacedFields.length > 0 && (
        <Text size={12} color="mutedForeground">
          حفظتَ بعد ذلك قيماً أحدث، ولن تُرسل القديمة فوقها.
        </Text>
      )}
      {reopen && isSupportMode ? (
        <Text size={12} color="mutedForeground">
          يمكنك تعديله بعد الخروج من حساب المشترك.
        </Text>
      ) : null}
      <View style={styles.ways}>
        {reopen && (
          <Button
            label="تعديل وإعادة الإرسال"
            size="sm"
            disabled={isSupportMode}
            onPress={() => {
              // This is the sheet's `onClose`. It comes before the form is opened, so that the
              // sheet doesn't stay in front of it.
              onLeave()
              reopen()
            }}
          />
        )}
        {write.canSendWithoutStep && (
          <Button
            label="إرسال الباقي دون تغيير الحالة"
            size="sm"
            onPress={() => void sendWithoutStep(write.id)}
          />
        )}
        {write.canSendAgain && (
          <Button
            label="إعادة الإرسال"
            size="sm"
            variant="outline"
            onPress={() => void sendAgain(write.id)}
          />
        )}
        <Button label="تجاهل" size="sm" variant="ghost" color="danger" onPress={askToDiscard} />
      </View>
    </Card>
  )
}

/** A second write of the same press, given up together with the first. */
function FollowingWrite({ write }: { write: DescribedWrite }) {
  // Has no buttons of its own: it is dealt with through the card of the first write.
  const { action, name } = useWriteDescription(write)
  return (
    <View>
      <Text size={13} weight="bold">
        {`ومعه: ${[action, name].filter(Boolean).join(' — ')}`}
      </Text>
      <EnteredValues write={write} />
    </View>
  )
}

/**
 * Values that were replaced by a later save stay readable but are struck through, as they won't be
 * sent over the newer ones.
 */
const EnteredValues = ({ write: { entered, replacedFields } }: { write: DescribedWrite }) => (
  <View>
    {entered.map(({ field, label, text }) => (
      <View key={field} style={styles.value}>
        <Text size={13} color="mutedForeground" style={styles.label}>
          {label}
        </Text>
        <Text
          size={13}
          selectable
          style={[styles.text, replacedFields.includes(field) && styles.replaced]}
        >
          {text}
        </Text>
      </View>
    ))}
  </View>
)

/** Taken for not typed: words such as `in_progress`, ids, addresses and JSON. */
const NOT_TYPED = /^(?:|[a-z][a-z\d_]*|[\da-f-]{36}|https?:.*|[[{].*)$/s

/**
 * Walks through nested objects and lists and keeps the values, not their keys. `{ name: 'Farm 2',
 * status: 'in_progress', rows: [{ count: 5 }, null] }` gives 'Farm 2' and '5': the status looks
 * like a code word, and null becomes an empty text, which is dropped too. So are true and false,
 * which read as words.
 */
const typedIn = (value: unknown): string[] =>
  typeof value === 'object' && value !== null
    ? Object.values(value).flatMap(typedIn)
    : [String(value ?? '')].filter((text) => !NOT_TYPED.test(text)).map((text) => formatDate(text))

/** Shows what was typed when no form has noted its labels, or the app ended before one could. */
function Undescribed({ writes }: { writes: DescribedWrite[] }) {
  // The set shows a value once when the write and its followers both carry it.
  const typed = [...new Set(writes.flatMap(({ body }) => typedIn(body)))]
  // Labelled values in any write of the group are enough to hide this list, otherwise the same
  // values would appear twice.
  if (typed.length === 0 || writes.some(({ entered }) => entered.length > 0)) return null
  return (
    <Text size={13} selectable>
      {typed.join('، ')}
    </Text>
  )
}

/**
 * `uncertain` must come after `reason` in a style list: it replaces the background and keeps the
 * padding and corners.
 */
const styles = StyleSheet.create({
  card: { gap: 8 },
  reason: {
    paddingHorizontal: 10,
    paddingVertical: 6,
    borderRadius: 8,
    backgroundColor: Colors.light.dangerLight,
  },
  uncertain: { backgroundColor: Colors.light.warningLight },
  value: { flexDirection: 'row', gap: 12 },
  label: { width: '36%' },
  text: { flexShrink: 1 },
  replaced: { textDecorationLine: 'line-through' },
  ways: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
})
