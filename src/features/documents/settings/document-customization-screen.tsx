/*
 * Draws the full settings form on one page: logo, company details, colour, registration numbers,
 * header and footer texts, and the layout of each document kind. The entries find their form
 * through `SettingsPage`, so they have to stay inside it, and one save button covers them all.
 * Texts and colour are shared by invoices and offers; only the fields in `DocumentTab` exist once
 * for each kind. The only state here is which of the two kinds that tab shows.
 */
import { useState } from 'react'
import { leftToRight } from '@/lib/text/left-to-right'
import { Card } from '@/ui/card'
import { emailKeys, phoneKeys, websiteKeys } from '@/ui/forms/keyboards'
import { TitledCard } from '@/ui/titled-card'
import type { LayoutPrefix } from '../company-settings'
import { ColorEntry } from './color-entry'
import { DocumentTab } from './document-tab'
import { LogoEntry } from './logo-entry'
import { SettingsPage, SettingsText } from './settings-page'

/** All of the settings: the letterhead, the colour, and what each kind of document prints. */
export function DocumentCustomizationScreen() {
  // Kept outside the form, so switching between invoices and offers does not count as a change to
  // save. The prefix is joined to a section's name to find its field: `inv_` and `show_items` give
  // `inv_show_items`, while `off_` gives `off_show_items`. Invoices come first.
  const [prefix, setPrefix] = useState<LayoutPrefix>('inv_')
  return (
    <SettingsPage title="تخصيص المستندات" savedMessage="تم حفظ إعدادات تخصيص المستندات ✓">
      <LogoEntry
        title="شعار الشركة في المستندات"
        hint="يُفضّل PNG شفاف، نسبة 3:1 (مثل 300×100 بكسل)"
      />
      <TitledCard title="بيانات الشركة">
        <SettingsText
          name="company_name_ar"
          label="اسم الشركة (عربي)"
          placeholder="اسم شركتك بالعربية"
        />
        <SettingsText
          name="company_name_en"
          label="اسم الشركة (إنجليزي) — اختياري"
          placeholder="Company name in English"
        />
        <SettingsText
          name="phone"
          label="رقم الهاتف"
          {...phoneKeys}
          placeholder={leftToRight('+966 5X XXX XXXX')}
        />
        <SettingsText name="email" label="البريد الإلكتروني" {...emailKeys} />
        <SettingsText name="website" label="الموقع الإلكتروني" {...websiteKeys} />
        <SettingsText
          name="address"
          label="العنوان"
          placeholder="المدينة، المنطقة، المملكة العربية السعودية"
          multiline
        />
      </TitledCard>
      <ColorEntry />
      <TitledCard title="بيانات التسجيل (مشتركة بين الفواتير وعروض الأسعار)">
        <SettingsText name="cr_number" label="رقم السجل التجاري (CR)" placeholder="1010XXXXXXX" />
        <SettingsText
          name="vat_number"
          label="رقم ضريبة القيمة المضافة (VAT)"
          placeholder="3XXXXXXXXXXXXXXXX3"
        />
      </TitledCard>
      <Card>
        <SettingsText
          name="custom_header"
          label="نص مخصص للرأس (مشترك بين الفواتير وعروض الأسعار)"
          hint="يظهر في أعلى الوثيقة تحت بيانات الشركة مباشرةً"
          placeholder="نص إضافي يظهر في رأس الوثيقة..."
          multiline
        />
      </Card>
      <Card>
        <SettingsText
          name="custom_footer"
          label="نص مخصص للتذييل (مشترك بين الفواتير وعروض الأسعار)"
          hint="يظهر في أسفل كل وثيقة تحت خط بلون الشركة"
          placeholder="شكراً لتعاملكم معنا | جميع الأسعار شاملة الضريبة..."
          multiline
        />
      </Card>
      <DocumentTab prefix={prefix} onPrefix={setPrefix} />
    </SettingsPage>
  )
}
