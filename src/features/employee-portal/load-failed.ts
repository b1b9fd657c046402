export const LOAD_FAILED = 'تعذّر تحميل البيانات'

export type ReloadState = { isOutdated: boolean; refreshing: boolean; refresh: () => unknown }

/** The properties of the `FailureLine` above data that could not be reloaded. */
export const failureOf = ({ isOutdated, refreshing, refresh }: ReloadState) => ({
  text: isOutdated ? LOAD_FAILED : null,
  hint: 'تحقّق من اتصال الإنترنت ثم اضغط للمحاولة مرة أخرى',
  retrying: refreshing,
  onRetry: refresh,
})
