import { render, screen } from '@testing-library/react-native'
import { Text } from 'react-native'
import { DetailCard } from './detail-row'

test.each([
  ['with no value known is left out', [null, '', undefined, false], undefined, false],
  ['stands for a single 0', [null, 0], undefined, true],
  ['stands for what it holds besides', [null], <Text key="note">ملاحظة</Text>, true],
] as const)('a card of facts %s', async (_, values, children, stands) => {
  const rows = values.map((value, place) => ({ label: `حقل ${place}`, value }))
  await render(
    <DetailCard title="بيانات" rows={rows}>
      {children}
    </DetailCard>,
  )
  expect(screen.queryByText('بيانات') !== null).toBe(stands)
})
