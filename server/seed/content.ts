/*
 * Fills the parts of the application that an administrator edits: content sections on pages, the
 * theme, and files for the media library and the farms. Library files and farm files go through
 * one seedFiles call but differ in bucket, folder and the columns they set. Farm ids are derived
 * from the farm names, because they also appear inside page names and storage paths. fillWithFiles
 * adds files in bulk and reads the farms from the database, so it has to run after they exist.
 */
import type { Transaction } from '@electric-sql/pglite'
import type { AppTheme } from '../../src/lib/sections/app-theme'
import type { SectionType } from '../../src/lib/sections/content-section'
import { ACTIVE_ROLES, CUSTOMER_ROLES } from '../../src/lib/roles'
import { seedFiles } from './files'
import { seedId, insert, type Row, time } from './rows'

/**
 * Used in a page name, in the storage paths and as farm_id, which all have to carry the same id.
 */
const wafa = seedId('farm مزرعة الوفاء')
const amal = seedId('farm مزرعة الأمل')

/**
 * The key is the name under which the file is stored, the value the name shown to people.
 */
const library = {
  'palm-grove.png': 'بستان النخيل.png',
  'drip-lines.png': 'خطوط الري بالتنقيط.png',
  'wheat-field.png': 'حقل القمح.png',
  'company-profile.pdf': 'الملف التعريفي للشركة.pdf',
  'safety-guide.pdf': 'دليل السلامة في الحقل.pdf',
}

/**
 * These rows have no display name of their own, unlike those of the library.
 */
const farmFiles = [
  [wafa, 'main-gate.png'],
  [wafa, 'soil-analysis.pdf'],
  [wafa, 'well-permit.pdf'],
  [amal, 'north-field.png'],
  [amal, 'water-analysis.pdf'],
] as const

/** Short sections, one to a page, so that the page's own content stays on the screen. */
const sections: [page: string, type: SectionType, title: string, content: Row, more?: Row][] = [
  [
    'dashboard',
    'announcement',
    'موسم الحصاد',
    { message: 'يبدأ حصاد الخس في مزرعة الينابيع غدًا.', color: '#e6f4ea', icon: 'sun' },
    { visible_roles: ACTIVE_ROLES.filter((role) => !CUSTOMER_ROLES.includes(role)) },
  ],
  ['farms', 'notice', 'تذكير', { message: 'حدّثوا سجلات الري قبل نهاية كل أسبوع.', type: 'info' }],
  [
    'farm_overview_manage',
    'faq',
    'أسئلة شائعة',
    {
      items: [
        {
          question: 'من يتابع المزرعة؟',
          answer: 'المهندس المسؤول والمشرف الميداني المذكوران في الصفحة.',
        },
      ],
    },
  ],
  [
    `farm_investor_manage_${wafa}`,
    'kpi_cards',
    'أهداف الموسم',
    {
      items: [
        { label: 'طن من التمور', value: '85', icon: 'target', color: '#16a34a' },
        { label: 'توفير في المياه', value: '15%', icon: 'droplet', color: '#0284c7' },
      ],
    },
  ],
  [
    'farm_files',
    'info_block',
    'ما يُحفظ هنا',
    { body: 'الصكوك والتصاريح ونتائج تحليل التربة والمياه.' },
  ],
  [
    'investor',
    'promo_banner',
    'يوم مفتوح للملّاك',
    {
      subtitle: 'جولة في الحقول مع مهندسينا في أول سبت من كل شهر.',
      bg_color: '#1a6b3c',
      text_color: '#ffffff',
    },
    { visible_roles: ['client'] },
  ],
  ['home', 'notice', 'قبل إنهاء المهمة', { message: 'صوّروا ما أُنجز.', type: 'info' }],
  ['reports', 'notice', 'قبل إعداد التقرير', { message: 'راجعوا السجل اليومي.', type: 'info' }],
  [
    'settings',
    'company_info',
    'من نحن',
    { description: 'نؤسس المزارع ونديرها لأصحابها.', founded: '2011' },
  ],
]

/**
 * Typed as AppTheme so that the compiler reports a missing or misspelled setting.
 */
const theme: AppTheme = {
  primary_color: '#1a6b3c',
  secondary_color: '#2d8a5e',
  accent_color: '#f0c14b',
  border_radius: 12,
  card_style: 'elevated',
  button_style: 'rounded',
  font_size_preset: 'normal',
  section_spacing: 'normal',
}

export async function seedContent(db: Transaction) {
  // The optional last part of a section is spread at the end, so it can add columns such as
  // visible_roles or override the ones above. The position can be 0 throughout because no page has
  // two sections.
  await insert(
    db,
    'content_sections',
    sections.map(([page_target, type, title, content, more]) => ({
      page_target,
      type,
      title,
      content,
      position: 0,
      created_by: seedId('account admin'),
      ...more,
    })),
  )
  // The whole theme is one row, stored as a single value under its name.
  await insert(db, 'settings', [{ name: 'theme', value: theme }])
  // Dates step back by six days in the library and by seven for the farms, which mixes the two
  // lists in time: days -3, -9, -15 against -5, -12, -19.
  await seedFiles(db, [
    ...Object.entries(library).map(([file, name], index) => ({
      bucket: 'farm-images',
      path: `media/${file}`,
      name,
      in_library: true,
      uploaded_by: seedId('account admin'),
      created_at: time(-3 - index * 6),
    })),
    ...farmFiles.map(([farm_id, file], index) => ({
      bucket: 'farm-documents',
      path: `farm-docs/${farm_id}/${file}`,
      farm_id,
      uploaded_by: seedId('account farm_manager'),
      created_at: time(-5 - index * 7),
    })),
  ])
}

/** A tenth for the library, the others spread over the farms; every third is a document. */
export async function fillWithFiles(db: Transaction, count: number) {
  // At most 300 farms share the files. The order by id makes the choice repeatable.
  const { rows: farms } = await db.query<{ id: string }>(
    `select id from farms where subscription_id is null and archived_at is null order by id limit 300`,
  )
  // Index 0 is a document in the library, index 1 a photo of the second farm, and index 30 a
  // document in the library again.
  const files = Array.from({ length: count }, (_, index) => {
    const file = index % 3 ? `photo-${index}.png` : `document-${index}.pdf`
    // The remainder goes round the farms. With no farm at all there is no element to read and the
    // call throws.
    const farm_id = farms[index % farms.length]!.id
    // The farm's id is both in the path and in farm_id, and the two must match. Ten files share
    // each day's span, starting 40 days ago, behind the files of seedContent.
    return {
      ...(index % 10
        ? { bucket: 'farm-documents', path: `farm-docs/${farm_id}/${file}`, farm_id }
        : { bucket: 'farm-images', path: `media/${file}`, in_library: true }),
      uploaded_by: seedId('account admin'),
      created_at: time(-40 - index / 10),
    }
  })
  await seedFiles(db, files)
}
