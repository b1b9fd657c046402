import { zodResolver } from '@hookform/resolvers/zod'
import {
  createContext,
  type ReactNode,
  type RefObject,
  use,
  useEffect,
  useRef,
  useState,
} from 'react'
import {
  type DefaultValues,
  type FieldError,
  type FieldErrors,
  type FieldValues,
  FormProvider,
  get,
  type Path,
  useForm,
  type UseFormReturn,
} from 'react-hook-form'
import { Keyboard } from 'react-native'
import type { z } from 'zod'
import { noteEntered } from '@/lib/offline/store'
import type { WholeForm } from '@/lib/own-changes'
import { useValidity } from '../fields/use-validity'
import { Column } from '../layout'
import { confirmWithoutUnsent, isUnsent } from '../photos/upload-photo'
import { confirmWrite } from '../sheets/confirm-write'
import { platformAlert, platformConfirm } from '../sheets/dialogs'
import { useSingleRun } from '../use-single-run'
import { useValuesBefore } from './kept-form'
import { enteredLines, type ShownFields, ShownFieldsContext } from './shown-fields'
import { changedValues, formValues, withShared } from './value-kinds'

/** Values with today's date are given as a function, because it runs anew at each opening. */
type AtOpening<Given> = Given | (() => Given)

const atOpening = <Given,>(given: AtOpening<Given>) =>
  typeof given === 'function' ? (given as () => Given)() : given

/** What `save` returns. With `data`, the form stores its labels and texts beside a waiting write. */
export type Saved<Answer = unknown> =
  { data: Answer | null; error: null } | { data?: null; error: string; refused?: boolean }

export type FormOptions<Typed extends FieldValues, Values extends FieldValues, Answer> = {
  schema: z.ZodType<Values, Typed>
  empty: AtOpening<NoInfer<Typed>>
  /** The record to change. When nothing was changed, nothing is sent. */
  record?: (object & { id?: string }) | null
  /** The stored record, if colleagues change it too: of lists and notes, only own changes are sent. */
  shared?: object | null
  /** What a new record begins with. */
  prefill?: AtOpening<object>
  /** A new record is sent with its `values`, an edited one with its `changes` alone. */
  save: (
    values: WholeForm<Values>,
    changes: Partial<Values>,
    /** For a save in several steps, which notes in the fields what is already done. */
    fields: UseFormReturn<Typed, unknown, Values>,
  ) => Promise<Saved<Answer>>
  /** A question before the save, about something easily overlooked. `yes` is its button. */
  confirmFirst?: (
    values: Values,
    changes: Partial<Values>,
  ) => { title: string; message: string; yes: string } | false
  /** Called after a successful save, and if there was nothing to send. */
  onClose?: () => void
  onSaved?: (answer: Answer, values: Values) => void
  /** Confirms a successful save. */
  savedMessage?: string
  /** The title of the alert that names the first invalid field; with null, it is only focused. */
  invalidTitle?: string | null
  /** The title of the alert after a failed save. */
  failureTitle?: string
}

/** The state of a form, which keeps what was typed if a save fails. Its fields go into a `FormScope`. */
export function useRecordForm<Typed extends FieldValues, Values extends FieldValues, Answer>({
  schema,
  empty,
  record,
  shared,
  prefill,
  save,
  confirmFirst,
  onClose,
  onSaved,
  savedMessage,
  invalidTitle = 'تنبيه',
  failureTitle = 'خطأ',
}: FormOptions<Typed, Values, Answer>) {
  const [filled] = useState(() => formValues(atOpening(empty), record ?? atOpening(prefill) ?? {}))
  const before = useValuesBefore()
  const [stored] = useState(shared)
  const fields = useForm<Typed, unknown, Values>({
    resolver: zodResolver(schema),
    defaultValues: { ...filled, ...before } as DefaultValues<Typed>,
    // `nameFirstError` below names the first invalid field and focuses it.
    shouldFocusError: false,
  })
  const { resetDefaultValues } = fields
  useEffect(() => {
    // What was typed before the app was ended still counts as changed.
    if (before) resetDefaultValues(filled)
  }, [before, filled, resetDefaultValues])
  const { ok: fieldsReady, report } = useValidity()
  const shown = useRef<ShownFields>(new Map())
  const mayBeStored = useRef(false)

  /** Without `saveAnyway`, the person has already agreed in `confirmFirst`. */
  const send = async (values: Values, saveAnyway?: () => void) => {
    if (!fieldsReady) return
    const changed = changedValues(values, filled, fields.getValues())
    const changes = stored ? withShared(changed, stored) : changed
    if (record && Object.keys(changes).length === 0) return onClose?.()
    const question = saveAnyway && confirmFirst?.(values, changes)
    if (question) return platformConfirm(question.title, question.message, saveAnyway, question.yes)
    // What is typed from now on would be lost, because it is not sent and the form closes.
    Keyboard.dismiss()
    const lines = enteredLines(shown.current, fields.getValues(), record ? filled : undefined)
    const saved = await save(values, changes, fields)
    if (saved.error !== null) {
      // After a lost answer, the record may be stored and have taken its number itself. So
      // `CodeEntry` may replace the number only if every save was refused.
      mayBeStored.current ||= !saved.refused
      if (!mayBeStored.current) fields.setError('root.refused', {})
      return platformAlert(failureTitle, saved.error)
    }
    await noteEntered(saved.data, lines)
    onClose?.()
    onSaved?.(saved.data as Answer, values)
    if (savedMessage) confirmWrite(saved.data, savedMessage)
  }
  const nameFirstError = (errors: FieldErrors<Typed>) => {
    const name = [...fields.control._names.mount].find((each) => get(errors, each))
    const error: FieldError | undefined = get(errors, name ?? Object.keys(errors)[0]!)
    const goThere = () => name && fields.setFocus(name as Path<Typed>)
    if (!invalidTitle) return goThere()
    // The error of a list as a whole is under its `root`.
    const message = error?.message ?? error?.root?.message
    platformAlert(invalidTitle, String(message ?? 'راجع الحقول المشار إليها'), [
      { text: 'حسناً', onPress: goThere },
    ])
  }
  const { run, running } = useSingleRun((saveAnyway?: () => void) =>
    fields.handleSubmit((values) => send(values, saveAnyway), nameFirstError)(),
  )

  const submit = () => {
    const withUnsent = Object.entries(fields.getValues()).filter(
      (entry): entry is [string, unknown[]] => Array.isArray(entry[1]) && entry[1].some(isUnsent),
    )
    const withoutUnsent = withUnsent.map(([name, list]) => [
      name,
      list.filter((item) => !isUnsent(item)),
    ])
    const saveWithoutUnsent = async (saveAnyway?: () => void) => {
      setValues(fields, Object.fromEntries(withoutUnsent))
      await run(saveAnyway)
      // If the save fails, the photos can still be uploaded.
      setValues(fields, Object.fromEntries(withUnsent))
    }
    confirmWithoutUnsent(
      withUnsent.flatMap(([, list]) => list),
      () => void saveWithoutUnsent(() => void saveWithoutUnsent()),
    )
  }
  return { fields, report, shown, fieldsReady, submit, saving: running }
}

function setValues<Typed extends FieldValues>(
  fields: Pick<UseFormReturn<Typed>, 'setValue'>,
  values: object,
) {
  for (const [name, value] of Object.entries(values)) fields.setValue(name as Path<Typed>, value)
}

type Report = ReturnType<typeof useValidity>['report']

const ValidityContext = createContext<Report>(() => () => {})

/** Lets a field block the save while it is unfinished, such as half a date or a photo on its way. */
export const useFormValidity = (name: string) => use(ValidityContext)(name)

type Saving = { submit: () => void; saving: boolean; fieldsReady: boolean }

const SavingContext = createContext<Saving>({ submit() {}, saving: false, fieldsReady: false })

/** For one more button among the fields that saves the form. */
export const useFormSaving = () => use(SavingContext)

type FormScopeProps<Typed extends FieldValues, Values> = {
  form: Saving & {
    fields: UseFormReturn<Typed, unknown, Values>
    report: Report
    shown: RefObject<ShownFields>
  }
  children: ReactNode
}

export const FormScope = <Typed extends FieldValues, Values>({
  form,
  children,
}: FormScopeProps<Typed, Values>) => (
  <FormProvider {...form.fields}>
    <ValidityContext value={form.report}>
      <ShownFieldsContext value={form.shown}>
        <SavingContext value={form}>{children}</SavingContext>
      </ShownFieldsContext>
    </ValidityContext>
  </FormProvider>
)

type FormFieldsProps = { saving: boolean; gap?: number; children: ReactNode }

/** The fields of a form in a page. They are locked while it saves, because a change would be lost. */
export const FormFields = ({ saving, gap = 12, children }: FormFieldsProps) => (
  <Column gap={gap} style={saving && { pointerEvents: 'none' }}>
    {children}
  </Column>
)
