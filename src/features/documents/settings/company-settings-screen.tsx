/*
 * Draws the shorter of the two settings forms: logo, names, contact details, and the custom header
 * and footer texts. It keeps no state of its own. Each entry only names a field, while
 * `SettingsPage` around it checks the role, loads the settings, holds the typed values and draws
 * the save button. The last card pushes the customization screen, which edits these same fields
 * and more within a `SettingsPage` of its own, so a field added here may be needed there too.
 */
import { router } from 'expo-router'
import { leftToRight } from '@/lib/text/left-to-right'
import { Card } from '@/ui/card'
import { emailKeys, phoneKeys, websiteKeys } from '@/ui/forms/keyboards'
import { Icon } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { CardTitle, Facts } from '@/ui/record-card'
import { TitledCard } from '@/ui/titled-card'
import { LogoEntry } from './logo-entry'
import { SettingsPage, SettingsText } from './settings-page'

/**
 * Warns that the change is shared: these details appear on the invoices and offers of every user
 * in the subscription, not only on those of the person editing.
 */
const NOTE = 'ستظهر هذه البيانات في رأسية وذيل الفواتير وعروض الأسعار لجميع المستخدمين في اشتراكك'
/**
 * Used twice below, as the card's visible title and as its accessibility label, so that a screen
 * reader announces the words that are on the screen.
 */
const CUSTOMIZE = 'تخصيص الفواتير وعروض الأسعار'

/** The letterhead: who the company is and how it is reached. */
export const CompanySettingsScreen = () => (
  <SettingsPage title="إعدادات الشركة" savedMessage="تم حفظ إعدادات الشركة بنجاح ✓">
    <Facts facts={[{ icon: 'info', text: NOTE, color: 'primary' }]} />
    <LogoEntry title="شعار الشركة" hint="يُفضّل صورة PNG شفافة بنسبة عرض 3:1 (مثل 300×100)" />
    <TitledCard title="اسم الشركة">
      <SettingsText
        name="company_name_ar"
        label="الاسم بالعربية"
        placeholder="شركة ترفيو للاستثمار الزراعي"
      />
      <SettingsText
        name="company_name_en"
        label="الاسم بالإنجليزية"
        placeholder="TARVIO Agricultural Investment Co."
      />
    </TitledCard>
    <TitledCard title="بيانات التواصل">
      <SettingsText
        name="phone"
        label="الهاتف / واتساب"
        {...phoneKeys}
        placeholder={leftToRight('+966 XX XXX XXXX')}
      />
      <SettingsText name="email" label="البريد الإلكتروني" {...emailKeys} />
      <SettingsText name="website" label="الموقع الإلكتروني" {...websiteKeys} />
      <SettingsText
        name="address"
        label="العنوان"
        placeholder="المدينة، المملكة العربية السعودية"
      />
    </TitledCard>
    <Card>
      <SettingsText
        name="custom_header"
        label="رأس الفاتورة المخصص"
        hint="النص الذي يظهر في أعلى كل فاتورة وعرض سعر (اترك فارغاً للاستخدام الافتراضي)"
        placeholder="مرحباً بكم في شركتنا..."
        multiline
      />
    </Card>
    <Card>
      <SettingsText
        name="custom_footer"
        label="ذيل الفاتورة المخصص"
        hint="النص الذي يظهر في أسفل كل فاتورة وعرض سعر (اترك فارغاً للاستخدام الافتراضي)"
        placeholder="شكراً لتعاملكم معنا..."
        multiline
      />
    </Card>
    <Card aria-label={CUSTOMIZE} onPress={() => router.push('/(app)/document-customization')}>
      <Row gap={12}>
        <Icon name="file-text" size={22} color="primary" />
        <Column grow>
          <CardTitle
            title={CUSTOMIZE}
            note="اللون، السجل التجاري، شروط الدفع، البنك، التوقيع، وأكثر..."
          />
        </Column>
        <Icon name="chevron-left" size={20} color="mutedForeground" />
      </Row>
    </Card>
  </SettingsPage>
)
