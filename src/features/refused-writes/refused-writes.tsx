import { useEffect } from 'react'
import { describeWritesWith } from '@/shell/banners/write-description'
import * as areas from './areas'
import { actionOf } from './action-of'

const forms = Object.values(areas).flatMap((area) => area.forms ?? [])

/** Gives the list of refused writes its descriptions, and contains the forms that correct them. */
export function RefusedWrites() {
  useEffect(() => describeWritesWith(actionOf), [])
  return forms.map((Form, index) => <Form key={index} />)
}
