/** The privacy page, to which the app and the app stores link. */
export const privacyPage = `<!doctype html>
<html lang="ar" dir="rtl">
  <head>
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width, initial-scale=1" />
    <title>سياسة الخصوصية — ترفيو</title>
    <style>
      body { max-width: 42rem; margin: 0 auto; padding: 1.5rem; color: #1f2937;
        font: 1.05rem/1.9 Cairo, 'Noto Sans Arabic', Tahoma, sans-serif; }
      h1, h2 { color: #2d6a4f; line-height: 1.4; }
    </style>
  </head>
  <body>
    <h1>سياسة الخصوصية</h1>
    <p>ترفيو تطبيق لإدارة المزارع. يستخدمه موظفو الشركة وعملاؤها ومستثمروها بحسابات تُنشئها لهم الشركة.</p>
    <h2>ما نحفظه</h2>
    <p>الاسم والبريد الإلكتروني ورقم الهاتف والصورة الشخصية، وما يُدخله المستخدم من سجلات العمل والصور والملفات.</p>
    <h2>لماذا نحفظه</h2>
    <p>لتشغيل المزارع ومتابعة أعمالها فقط. لا تُباع البيانات ولا تُستخدم للإعلانات، ولا يراها إلا من تسمح له صلاحياته في شركته.</p>
    <h2>على الهاتف</h2>
    <p>يحتفظ التطبيق بنسخة من بيانات حسابك ليعمل دون اتصال. وتسجيل الخروج يُنهي الجلسة ويزيل بيانات الدخول من الهاتف.</p>
    <h2>حذف الحساب</h2>
    <p>يمكنك حذف حسابك في أي وقت من صفحة «الملف الشخصي» داخل التطبيق.</p>
  </body>
</html>`
