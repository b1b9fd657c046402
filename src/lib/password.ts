/**
 * Both Arabic texts below take their number from this length.
 */
export const MIN_PASSWORD_LENGTH = 8
export const MIN_PASSWORD_TEXT = `${MIN_PASSWORD_LENGTH} أحرف على الأقل`
export const PASSWORD_TOO_SHORT = `كلمة المرور يجب أن تكون ${MIN_PASSWORD_TEXT}`
