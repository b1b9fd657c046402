/*
 * Shows the shared interface components with fixed sample data, so that their looks and states can
 * be seen side by side. The `part` parameter of the route picks one of three groups: form fields,
 * basic pieces, or empty, error and loading states. Under the chosen group stands a row of buttons
 * that opens sheets, dialogs and the error banner, whatever the part. What the user enters lives
 * in local state only and is not saved. One string, `open`, decides which of the two sheets or the
 * confirm dialog is visible.
 */
import { useState } from 'react'
import { ScrollView, View } from 'react-native'
import { useLocalSearchParams } from 'expo-router'
import { Avatar } from '@/ui/avatar'
import { Badge } from '@/ui/badge'
import { BottomSheet } from '@/ui/bottom-sheet'
import { Button } from '@/ui/button'
import { Card } from '@/ui/card'
import { ConfirmDialog } from '@/ui/confirm-dialog'
import { CURRENCY_OPTIONS } from '@/ui/currencies'
import { DateField } from '@/ui/date-field'
import { platformAlert, platformConfirm } from '@/ui/dialogs'
import { DonutChart } from '@/ui/donut-chart'
import { EmptyState } from '@/ui/empty-state'
import { ErrorState } from '@/ui/error-state'
import { FilterChip, FilterChipRow } from '@/ui/filter-chip'
import { FormField } from '@/ui/form-field'
import { emitGlobalError } from '@/ui/global-errors'
import { Icon } from '@/ui/icon'
import { LoadingSpinner } from '@/ui/loading-spinner'
import { NotBuiltYet } from '@/ui/not-built-yet'
import { PageSheet } from '@/ui/page-sheet'
import { SearchBar } from '@/ui/search-bar'
import { SelectField } from '@/ui/select-field'
import { Text } from '@/ui/text'
import { useValidity } from '@/ui/use-validity'
import { AppHeader } from '@/ui/app-header'

/**
 * All state sits here and not inside the groups. If only `part` changes while the screen stays
 * mounted, the fields of the old group disappear, but the texts, dates and currency are kept for
 * when that group returns.
 */
export default function Gallery() {
  // Without a parameter the form fields are shown. A value other than `fields`, `basics` or
  // `states` matches no group, which leaves just the header and the row of buttons. `states` also
  // takes the title away from the header, to show it without one.
  const { part = 'fields' } = useLocalSearchParams<{ part?: string }>()
  // Starts filled, so that the search bar is seen with text in it. No list is filtered by it.
  const [search, setSearch] = useState('قمح')
  // Shared by the first date field and the one in the page sheet, so a change in either shows in
  // both. The field in the sheet passes no `onValidity`, so it does not affect the save button.
  const [date, setDate] = useState('2025-03-05')
  // Starts empty to show an optional date without a value. The text with the test id `dates` joins
  // both dates and the validity with bars, so it begins as `2025-03-05||` followed by the value of
  // `validity.ok`. Tests that read it depend on this order.
  const [date2, setDate2] = useState('')
  // Shared by the currency field on the page and the one in the bottom sheet, so a choice in
  // either shows in both.
  const [currency, setCurrency] = useState('SAR')
  // Belongs to the first form field alone. The email and password samples get constant values and
  // no change handler, because they are there to show an error and a hint.
  const [text, setText] = useState('')
  // Holds `bottom`, `page`, `confirm`, or an empty string when nothing is open. One string instead
  // of three flags means that at most one of these is visible: pressing "page" makes `open ===
  // 'page'` true and the other two comparisons false. Closing sets it back to empty. Dialogs from
  // `platformAlert` and `platformConfirm` are not tracked here.
  const [open, setOpen] = useState('')
  // Two date fields report to this under the separate keys `a` and `b`, and the save button is
  // disabled while `ok` is false. The third date field is disabled and does not report.
  const validity = useValidity()
  // Several samples are edge cases on purpose: an avatar without a name, a chart without slices,
  // and a slice of zero. The chart's centre label is plain text, so it must be kept equal to the
  // sum of the slices by hand: 5 + 4 + 3 + 0 = 12. The chip row's margin of -16 cancels the
  // padding of 16 around the content, so the row reaches the screen edges. The sheets and the
  // confirm dialog stand outside the scroll view, so they are not part of its content.
  return (
    <View style={{ flex: 1, backgroundColor: '#fff' }}>
      <AppHeader title={part === 'states' ? undefined : 'مرحباً، أحمد'} notificationCount={120} onMenuPress={() => {}} />
      <ScrollView contentContainerStyle={{ padding: 16, gap: 16 }}>
        {part === 'fields' && (
          <>
            <SearchBar value={search} onChangeText={setSearch} />
            <FilterChipRow style={{ marginHorizontal: -16 }}>
              {['الكل', 'نشطة', 'قيد التأسيس', 'مكتملة', 'مؤرشفة'].map((l, i) => (
                <FilterChip key={l} label={l} selected={i === 1} onPress={() => {}} icon={i === 0 ? 'layers' : undefined} />
              ))}
            </FilterChipRow>
            <FormField label="اسم المزرعة" required value={text} onChangeText={setText} placeholder="مزرعة الوادي" />
            <FormField label="البريد الإلكتروني" value="ahmad@tarvio.test" error="هذا البريد مستخدم" />
            <FormField label="كلمة المرور" secureTextEntry value="secret" hint="ستة أحرف على الأقل" />
            <DateField label="تاريخ البدء" required value={date} onChange={setDate} onValidity={validity.report('a')} />
            <DateField label="تاريخ الانتهاء" value={date2} onChange={setDate2} onValidity={validity.report('b')} />
            <DateField label="ثابت" value="2024-01-09" onChange={() => {}} disabled />
            <Text testID="dates">{`${date}|${date2}|${validity.ok}`}</Text>
            <SelectField label="العملة" value={currency} options={CURRENCY_OPTIONS} onChange={setCurrency} required />
            <SelectField label="النوع" value="" options={[{ value: 'a', label: 'زراعي' }, { value: 'b', label: 'حيواني' }]} onChange={() => {}} />
            <SelectField label="يُحمّل" value="" options={[]} loading onChange={() => {}} />
            <Button label="حفظ" disabled={!validity.ok} fullWidth />
          </>
        )}
        {part === 'basics' && (
          <>
            <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>
              {(['primary', 'secondary', 'ghost', 'danger', 'outline'] as const).map((v) => (
                <Button key={v} label="إضافة" variant={v} icon={<Icon name="plus" size={16} color={v === 'primary' || v === 'danger' ? '#fff' : 'primary'} />} />
              ))}
              <Button label="صغير" size="sm" />
              <Button label="كبير" size="lg" />
              <Button label="جار" loading />
            </View>
            <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>
              {(['default', 'primary', 'muted', 'success', 'warning', 'danger', 'info', 'accent'] as const).map((v) => (
                <Badge key={v} label="نشطة" variant={v} />
              ))}
              <Badge label="صغيرة" size="sm" variant="info" />
            </View>
            <Card onPress={() => {}}>
              <Text weight="bold" size={16}>مزرعة الوادي الأخضر</Text>
              <Text color="mutedForeground">الرياض، المملكة العربية السعودية. هذه فقرة أطول لكي نرى كيف تجلس الأسطر فوق بعضها في البطاقة.</Text>
              <Text>1,500 $</Text>
              <Text>Green Valley Farm</Text>
              <Badge label="مكتملة" variant="success" />
            </Card>
            <Card elevation="md"><View style={{ flexDirection: 'row', gap: 8 }}><Avatar name="أحمد علي" /><Avatar name="sami khan" size={56} /><Avatar /></View></Card>
            <DonutChart centerLabel="12" centerSub="مشروع" thickness={42} slices={[{ label: 'زراعي', value: 5, color: '#2d6a2d' }, { label: 'حيواني', value: 4, color: '#b8860b' }, { label: 'دواجن', value: 3, color: '#2980b9' }, { label: 'صفر', value: 0, color: 'red' }]} />
            <DonutChart size={160} thickness={22} slices={[]} />
          </>
        )}
        {part === 'states' && (
          <>
            <View style={{ height: 300 }}><EmptyState title="لا توجد مزارع" description="أضف مزرعتك الأولى" actionLabel="إضافة مزرعة" onAction={() => {}} /></View>
            <View style={{ height: 360 }}><ErrorState description="لا يوجد اتصال بالإنترنت" onRetry={() => {}} /></View>
            <View style={{ height: 120 }}><LoadingSpinner message="جاري التحميل..." /></View>
            <View style={{ height: 120 }}><NotBuiltYet /></View>
          </>
        )}
        <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>
          <Button label="bottom" onPress={() => setOpen('bottom')} />
          <Button label="page" onPress={() => setOpen('page')} />
          <Button label="confirm" onPress={() => setOpen('confirm')} />
          <Button label="ask" onPress={() => platformConfirm('حذف المزرعة', 'هل تريد حذف هذه المزرعة نهائياً؟ لا يمكن التراجع.', () => emitGlobalError('حُذفت'), 'حذف', true)} />
          <Button label="two" onPress={() => { platformAlert('الأولى', 'رسالة'); platformAlert('الثانية') }} />
          <Button label="banner" onPress={() => emitGlobalError('حدث خطأ في الاتصال بالخادم، يرجى المحاولة لاحقاً. هذه رسالة طويلة.')} />
        </View>
      </ScrollView>
      <BottomSheet visible={open === 'bottom'} onClose={() => setOpen('')} title="ورقة سفلية" footer={<Button label="حفظ" fullWidth />}>
        <FormField label="الاسم" />
        <SelectField label="العملة" value={currency} options={CURRENCY_OPTIONS} onChange={setCurrency} />
        <Button label="ask2" onPress={() => platformConfirm('سؤال', 'متأكد؟', () => setOpen(''))} />
      </BottomSheet>
      <PageSheet visible={open === 'page'} onClose={() => setOpen('')} title="مزرعة جديدة" subtitle="الخطوة 1 من 3" footer={<Button label="التالي" fullWidth />}>
        <FormField label="الاسم" />
        <DateField label="تاريخ البدء" value={date} onChange={setDate} />
        <FormField label="ملاحظات" multiline />
      </PageSheet>
      <ConfirmDialog visible={open === 'confirm'} destructive title="حذف" message="هل أنت متأكد من الحذف؟" onConfirm={() => setOpen('')} onCancel={() => setOpen('')} />
    </View>
  )
}
