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

/** `form` is the name of the `ReopenKept` that opens the form again, `given` is what it passes on. */
export type Reopening = { form: string; given: object }

/** A form that was stored before the camera opened, because the phone may end the app meanwhile. */
export type KeptForm = Reopening & {
  values: Record<string, unknown>
  /** When the camera was opened; missing if it is closed. */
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

/** What was typed into this form before the app was ended; null for any other form. */
export const useValuesBefore = () => use(ValuesContext)

type ReopenKeptProps<Props> = { form: string; children: (props: Props) => ReactNode }

/** Opens the form of this name again, with all that was typed, once the person has agreed. */
export function ReopenKept<Props extends { onClose: () => void }>({
  form,
  children,
}: ReopenKeptProps<Props>) {
  const kept = useReopenedForm()
  if (kept?.form !== form) return null
  return (
    <ValuesContext value={kept.values}>
      {children({ ...kept.given, onClose: () => reopenForm(null) } as Props)}
    </ValuesContext>
  )
}

type Photograph = <Photo>(take: () => Promise<Photo>) => Promise<Photo>

const CameraContext = createContext<Photograph>((take) => take())

/** Opens the camera. The form around it is stored first. */
export const useCamera = () => use(CameraContext)

type KeepsAtCameraProps = {
  open: boolean
  /** Undefined for a form that nothing can open again. */
  reopening: Reopening | undefined
  values: () => KeptForm['values']
  children: ReactNode
}

/**
 * Stores the form inside it when the camera opens, and from then on whenever the app goes to the
 * background, where it may be ended. Closing the form deletes what was stored.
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
      // In the background, Android may remove the screens. Then the form was not closed.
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
