/*
 * Leads through one form in several steps on a page sheet. The outer component only supplies a
 * key, and the inner one holds the form, the current step and the notice about incomplete fields.
 * Going forward first checks the form, going back just lowers the step, and the last step offers
 * the save button instead of the next one. All steps reached so far are mounted together and share
 * the one form through FormScope, so an answer given early is still there when the form is
 * submitted.
 */
import { type ReactNode, useState } from 'react'
import type { FieldValues } from 'react-hook-form'
import { StyleSheet, View } from 'react-native'
import { Button } from '../button'
import { Colors, QUIET_INK } from '../colors'
import { FormFields, type FormOptions, FormScope, useRecordForm } from '../forms/use-record-form'
import { Icon } from '../icon'
import { PageSheet } from './page-sheet'
import { RevealingScrollView } from './reveal'
import { Text } from '../text'
import { useOpeningKey } from './use-opening-key'

type WizardProps<Typed extends FieldValues, Values extends FieldValues, Answer> = FormOptions<
  Typed,
  Values,
  Answer
> & {
  visible: boolean
  onClose: () => void
  title: string
  tone?: 'primary' | 'accent'
  /**
   * Labels must differ from each other, because they serve as React keys for the pages and for the
   * progress circles. At least one step is needed, since the last one is found by its index.
   */
  steps: readonly { label: string; content: ReactNode }[]
  saveLabel: string
}

/**
 * A form in steps, which is saved from the last one. Each opening starts empty at the first step.
 * During a save, it can't be closed, and the step can't be changed.
 */
export function Wizard<Typed extends FieldValues, Values extends FieldValues, Answer>(
  props: WizardProps<Typed, Values, Answer>,
) {
  // The key changes when the sheet opens, not when it closes. So the old form and step survive
  // while the sheet slides away, and the next opening mounts a new instance.
  return <OpenedWizard key={useOpeningKey(props.visible)} {...props} />
}

function OpenedWizard<Typed extends FieldValues, Values extends FieldValues, Answer>(
  props: WizardProps<Typed, Values, Answer>,
) {
  const { visible, onClose, title, tone = 'primary', steps, saveLabel } = props
  const form = useRecordForm(props)
  const { saving } = form
  const [step, setStep] = useState(0)
  // Only a press on the next button updates this, so the notice stays until the next press finds
  // the form ready.
  const [isIncomplete, setIncomplete] = useState(false)
  // With three steps, 0 and 1 show the next button and 2 shows the save button.
  const isLast = step === steps.length - 1

  const goOn = async () => {
    // Without a field name, react-hook-form checks the whole form and not just one field, and
    // shouldFocus moves the focus to a field with an error. The second condition is read only
    // after that check has passed.
    const ready = (await form.fields.trigger(undefined, { shouldFocus: true })) && form.fieldsReady
    setIncomplete(!ready)
    // The step comes from the render in which the button was pressed. So two quick presses in the
    // same render can't skip a step: at step 0, both set 1.
    if (ready) setStep(step + 1)
  }

  // The sheet's own scrolling is off because each step brings its own scroll view. While saving,
  // the sheet can't be closed, the back button is disabled and the save button shows that it is
  // loading.
  return (
    <PageSheet
      visible={visible}
      onClose={onClose}
      canClose={!saving}
      title={title}
      tone={tone}
      scrolls={false}
      footer={
        <>
          {isIncomplete ? (
            <Text color="destructive" role="alert" style={styles.refusal}>
              راجع الحقول المشار إليها بالأحمر
            </Text>
          ) : null}
          <View style={styles.buttons}>
            {step > 0 ? (
              <Button
                label="السابق"
                variant="outline"
                disabled={saving}
                onPress={() => setStep(step - 1)}
                style={styles.button}
              />
            ) : null}
            {isLast ? (
              <Button
                label={saveLabel}
                loading={saving}
                onPress={form.submit}
                style={styles.button}
              />
            ) : (
              <Button label="التالي" onPress={() => void goOn()} style={styles.button} />
            )}
          </View>
        </>
      }
    >
      {/* Earlier steps stay drawn, though hidden: a refused save lists only fields that are drawn. */}
      {steps.slice(0, step + 1).map(({ label, content }, index) => (
        <RevealingScrollView
          key={label}
          keyboardShouldPersistTaps="handled"
          style={index < step && styles.earlier}
          contentContainerStyle={styles.content}
        >
          <StepProgress labels={steps.map(({ label }) => label)} step={index} />
          <FormScope form={form}>
            <FormFields saving={saving} gap={16}>
              {content}
            </FormFields>
          </FormScope>
        </RevealingScrollView>
      ))}
    </PageSheet>
  )
}

/** Which step of how many is open. */
function StepProgress({ labels, step }: { labels: readonly string[]; step: number }) {
  // Grouped into one element, so a screen reader reads a single sentence and not every circle. The
  // step counts from 0: for step 1 of three labels it says 2 of 3, followed by the second label.
  return (
    <View
      accessible
      accessibilityLabel={`الخطوة ${step + 1} من ${labels.length}: ${labels[step]}`}
      style={styles.progress}
    >
      {labels.map((label, index) => {
        // At step 1 of three, the first circle is filled with a check mark, the second is filled
        // with the number 2, and the third is pale with the number 3.
        const reached = index <= step
        return (
          <View key={label} style={styles.step}>
            <View style={[styles.circle, reached && styles.reached]}>
              {index < step ? (
                <Icon name="check" size={16} color="#ffffff" />
              ) : (
                <Text weight="semibold" size={13} color={reached ? '#ffffff' : QUIET_INK}>
                  {index + 1}
                </Text>
              )}
            </View>
            <Text size={12} numberOfLines={1} color={reached ? 'primary' : QUIET_INK}>
              {label}
            </Text>
          </View>
        )
      })}
    </View>
  )
}

/**
 * The earlier style hides a page without unmounting it, which keeps its fields in the form. The
 * circle's radius is half its side, 14 of 28, which makes it round; change them together.
 */
const styles = StyleSheet.create({
  refusal: { textAlign: 'center' },
  buttons: { flexDirection: 'row', gap: 10 },
  button: { flex: 1 },
  earlier: { display: 'none' },
  content: { padding: 16, gap: 16 },
  progress: {
    flexDirection: 'row',
    paddingBottom: 12,
    borderBottomWidth: 1,
    borderColor: Colors.light.border,
  },
  step: { flex: 1, alignItems: 'center', gap: 4 },
  circle: {
    width: 28,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderRadius: 14,
    borderColor: Colors.light.border,
    backgroundColor: Colors.light.muted,
  },
  reached: { borderColor: Colors.light.primary, backgroundColor: Colors.light.primary },
})
