import { render, screen } from '@testing-library/react-native'
import { Text } from 'react-native'
import { DetailCard } from './detail-row'

test.each([
  ['is left out without any value', [null, '', undefined, false], undefined, false],
  ['is shown for a single 0', [null, 0], undefined, true],
  ['is shown for other content', [null], <Text key="note">ملاحظة</Text>, true],
] as const)('a card of facts %s', async (_, values, children, isShown) => {
  const rows = values.map((value, place) => ({ label: `حقل ${place}`, value }))
  await render(
    <DetailCard title="بيانات" rows={rows}>
      {children}
    </DetailCard>,
  )
  expect(screen.queryByText('بيانات') !== null).toBe(isShown)
})
