import type { ReactNode } from 'react'
import type { FieldValues } from 'react-hook-form'
import { Button, type ButtonProps } from '../button'
import { Column, Row } from '../layout'
import { BottomSheet } from '../sheets/bottom-sheet'
import { PageSheet } from '../sheets/page-sheet'
import type { SheetProps } from '../sheets/sheet'
import { useOpeningKey } from '../sheets/use-opening-key'
import { KeepsAtCamera, type Reopening } from './kept-form'
import { type FormOptions, FormScope, useRecordForm } from './use-record-form'

type RecordFormProps<Typed extends FieldValues, Values extends FieldValues, Answer> = FormOptions<
  Typed,
  Values,
  Answer
> &
  Pick<
    SheetProps,
    'visible' | 'onClose' | 'title' | 'subtitle' | 'tone' | 'leadsBack' | 'children'
  > & {
    /** Names a wide button under the fields, in place of «حفظ» in the header. */
    saveLabel?: string
    /** What the wide button reads while it saves, in place of a spinner. */
    savingLabel?: string
    /** The look of the wide button. */
    saveVariant?: ButtonProps['variant']
    /** Shown in the header of a form with the wide button. */
    action?: ReactNode
    /** Puts «إلغاء» beside the wide button. */
    cancellable?: boolean
    /** For a few fields: the sheet is only as high as they are. */
    short?: boolean
    /** Hides the open form for a while; it keeps what was typed. */
    hidden?: boolean
    /** Another step with the record is on its way, after which the form closes. */
    busy?: boolean
    /** Lets a form with photos open again after the phone has ended the app while the camera was open. */
    reopening?: Reopening
  }

/** A form on a page of its own. Each opening starts fresh, and a failed save leaves it open. */
export function RecordForm<Typed extends FieldValues, Values extends FieldValues, Answer>(
  props: RecordFormProps<Typed, Values, Answer>,
) {
  return <OpenedForm key={useOpeningKey(props.visible, props.record?.id)} {...props} />
}

function OpenedForm<Typed extends FieldValues, Values extends FieldValues, Answer>(
  props: RecordFormProps<Typed, Values, Answer>,
) {
  const { visible, hidden, onClose, title, subtitle, tone, leadsBack, saveLabel, short, children } =
    props
  const form = useRecordForm(props)
  const isBusy = form.saving || !!props.busy
  const saving = {
    loading: form.saving,
    disabled: !form.fieldsReady || props.busy,
    onPress: form.submit,
  }
  const saysSaving = form.saving && !!props.savingLabel
  const footer = saveLabel && (
    <Row>
      <Column grow>
        <Button
          {...saving}
          {...(saysSaving && { loading: false, disabled: true })}
          label={(saysSaving && props.savingLabel) || saveLabel}
          variant={props.saveVariant}
          accessibilityLabel={saveLabel}
        />
      </Column>
      {props.cancellable ? (
        <Button label="إلغاء" variant="outline" disabled={isBusy} onPress={onClose} />
      ) : null}
    </Row>
  )
  const FormSheet = short ? BottomSheet : PageSheet
  return (
    <FormScope form={form}>
      <FormSheet
        onClose={onClose}
        title={title}
        subtitle={subtitle}
        tone={tone}
        leadsBack={leadsBack}
        visible={visible && !hidden}
        canClose={!isBusy}
        closesBeside={false}
        action={
          saveLabel ? (
            props.action
          ) : (
            <Button label="حفظ" size="sm" variant={tone ? 'secondary' : 'primary'} {...saving} />
          )
        }
        footer={footer || null}
      >
        <KeepsAtCamera
          open={visible}
          reopening={props.reopening}
          values={() => form.fields.getValues()}
        >
          {children}
        </KeepsAtCamera>
      </FormSheet>
    </FormScope>
  )
}
