import { type ReactNode, useState } from 'react'
import type { FieldValues } from 'react-hook-form'
import { Button } from '../button'
import type { ColorName } from '../colors'
import { Icon, type IconName } from '../icon'
import { Column, Row } from '../layout'
import { TitledCard } from '../titled-card'
import { FormFields, type FormOptions, FormScope, useRecordForm } from './use-record-form'

type CardFormProps<Typed extends FieldValues, Values extends FieldValues, Answer> = FormOptions<
  Typed,
  Values,
  Answer
> & { title: string; saveLabel?: string; savingLabel?: string; children: ReactNode }

/** A short form in a card on a page. While it is hidden, it keeps what was typed. */
export function CardForm<Typed extends FieldValues, Values extends FieldValues, Answer>(
  props: CardFormProps<Typed, Values, Answer> & { hidden?: boolean; onCancel?: () => void },
) {
  const { title, saveLabel, savingLabel, hidden, onCancel, children } = props
  const form = useRecordForm(props)
  if (hidden) return null
  return (
    <FormScope form={form}>
      <TitledCard title={title}>
        <FormFields saving={form.saving}>{children}</FormFields>
        <FormButtons
          form={form}
          saveLabel={saveLabel}
          savingLabel={savingLabel}
          onCancel={onCancel}
        />
      </TitledCard>
    </FormScope>
  )
}

type FormButtonsProps = {
  form: { saving: boolean; fieldsReady: boolean; submit: () => void }
  saveLabel?: string
  /** What the button reads while it saves, in place of a spinner. */
  savingLabel?: string
  /** Left out if the form is closed from outside. */
  onCancel?: () => void
  /** Further buttons. */
  children?: ReactNode
}

/** The buttons under a form in a card. */
export const FormButtons = ({
  form,
  saveLabel = 'حفظ',
  savingLabel,
  onCancel,
  children,
}: FormButtonsProps) => (
  <Row>
    <Column grow>
      <Button
        label={(form.saving && savingLabel) || saveLabel}
        loading={form.saving && !savingLabel}
        disabled={form.saving || !form.fieldsReady}
        onPress={form.submit}
      />
    </Column>
    {onCancel ? (
      <Button label="إلغاء" variant="outline" disabled={form.saving} onPress={onCancel} />
    ) : null}
    {children}
  </Row>
)

type Opener = { label: string; icon?: IconName; color?: ColorName }

/** A button that unfolds into a form for one more entry; after each save the form is empty again. */
export function FoldedForm<Typed extends FieldValues, Values extends FieldValues, Answer>({
  opener: { label, icon, color = 'primary' },
  ...form
}: Omit<CardFormProps<Typed, Values, Answer>, 'onClose'> & { opener: Opener }) {
  const [open, setOpen] = useState(false)
  const [saved, setSaved] = useState(0)
  const beginAnew = () => {
    setOpen(false)
    setSaved(saved + 1)
  }
  return (
    <>
      {open ? null : (
        <Button
          label={label}
          variant="outline"
          color={color}
          icon={icon && <Icon name={icon} size={16} color={color} />}
          onPress={() => setOpen(true)}
        />
      )}
      <CardForm
        key={saved}
        {...form}
        hidden={!open}
        onCancel={() => setOpen(false)}
        onClose={beginAnew}
      />
    </>
  )
}
