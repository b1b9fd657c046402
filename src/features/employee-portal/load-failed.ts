export const LOAD_FAILED = 'تعذّر تحميل البيانات'

export type Read = { isOutdated: boolean; refreshing: boolean; refresh: () => unknown }

/** What a `FailureLine` says above an earlier answer while the newest read has failed. */
export const failureOf = ({ isOutdated, refreshing, refresh }: Read) => ({
  text: isOutdated ? LOAD_FAILED : null,
  hint: 'تحقّق من اتصال الإنترنت ثم اضغط للمحاولة مرة أخرى',
  retrying: refreshing,
  onRetry: refresh,
})
