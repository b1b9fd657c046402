import {
  createContext,
  type ReactNode,
  use,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react'
import { createState } from '@/lib/async/create-state'
import { cacheDelete, cacheGet, cacheSet } from '@/lib/offline/store'
import { WEEK } from '@/lib/records'
import { currentAppState, watchAppState } from '@/platform/app-state'

/** Names the `ReopenKept` that opens a form again, with what it is given for that. */
export type Reopening = { form: string; given: object }

/** A form as it stood when the phone, which is short of memory, ended the app under the open camera. */
export type KeptForm = Reopening & {
  values: Record<string, unknown>
  /** Since when the camera has been open. */
  cameraSince?: number
}

const KEY = 'form_at_camera'

export const keepForm = (form: KeptForm) => cacheSet(KEY, form, WEEK)
export const readKeptForm = () => cacheGet<KeptForm>(KEY)
export const forgetKeptForm = () => cacheDelete(KEY)

const reopened = createState<{ form: KeptForm | null }>({ form: null })

export const reopenForm = (form: KeptForm | null) => reopened.change({ form })
export const useReopenedForm = () => useSyncExternalStore(reopened.subscribe, reopened.get).form

const ValuesContext = createContext<KeptForm['values'] | null>(null)

/** What stood in the form that is drawn here before the app was ended; null for any other form. */
export const useValuesBefore = () => use(ValuesContext)

type KeptEntryProps<Form> = { form: string; children: (form: Form) => ReactNode }

/** Brings the form of this name back, with all that stood in it, once the person wants it. */
export function ReopenKept<Form extends { onClose: () => void }>({
  form,
  children,
}: KeptEntryProps<Form>) {
  const kept = useReopenedForm()
  if (kept?.form !== form) return null
  return (
    <ValuesContext value={kept.values}>
      {children({ ...kept.given, onClose: () => reopenForm(null) } as Form)}
    </ValuesContext>
  )
}

type Photograph = <Photo>(take: () => Promise<Photo>) => Promise<Photo>

const CameraContext = createContext<Photograph>((take) => take())

/** Opens the camera by way of the form around it, which is kept meanwhile. */
export const useCamera = () => use(CameraContext)

type KeepsAtCameraProps = {
  open: boolean
  /** Undefined for a form that nothing can open again. */
  reopening: Reopening | undefined
  values: () => KeptForm['values']
  children: ReactNode
}

/**
 * Keeps the form in it from the moment the camera first opens until it closes: anew each time that
 * the app leaves the foreground, where it may be ended.
 */
export function KeepsAtCamera({ open, reopening, values, children }: KeepsAtCameraProps) {
  const [isKept, setKept] = useState(useValuesBefore() !== null)
  const cameraSince = useRef<number>(undefined)

  const keep = async () => {
    if (reopening) {
      await keepForm({ ...reopening, values: values(), cameraSince: cameraSince.current })
    }
  }
  const keepNow = useEffectEvent(() => void keep())
  const isWatched = open && isKept
  useEffect(() => {
    if (!isWatched) return
    const stop = watchAppState((state) => state !== 'active' && keepNow())
    return () => {
      stop()
      // Android may clear the screens away in the background; that closes no form.
      if (currentAppState() === 'active') void forgetKeptForm()
    }
  }, [isWatched])

  const photograph: Photograph = async (take) => {
    cameraSince.current = Date.now()
    await keep()
    setKept(true)
    try {
      return await take()
    } finally {
      cameraSince.current = undefined
    }
  }
  return <CameraContext value={photograph}>{children}</CameraContext>
}
