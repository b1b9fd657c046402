import { fireEvent, render, screen } from '@testing-library/react-native'
import { useState } from 'react'
import { TextInput } from 'react-native'
import { useInView } from '@/lib/records'
import { TabBar, TabPanels } from './tab-host'

const seen = jest.fn()

function Tab({ id }: { id: string }) {
  seen(id, useInView())
  return <TextInput accessibilityLabel={id} />
}

function Host() {
  const [tab, setTab] = useState('notes')
  const tabs = ['notes', 'files', 'report'].map((id) => ({ id, label: `tab ${id}` }))
  return (
    <>
      <TabBar tabs={tabs} selected={tab} onSelect={setTab} />
      <TabPanels selected={tab}>{(id) => <Tab id={id} />}</TabPanels>
    </>
  )
}

test('a visited tab keeps what was typed, and reads nothing while it is hidden', async () => {
  await render(<Host />)
  const notes = screen.getByLabelText('notes')
  await fireEvent.press(screen.getByRole('tab', { name: 'tab files' }))

  expect(screen.getByRole('tab', { name: 'tab files' })).toBeSelected()
  expect(screen.queryByLabelText('notes')).toBeNull()
  expect(seen).toHaveBeenLastCalledWith('files', true)
  expect(seen).toHaveBeenCalledWith('notes', false)
  expect(seen).not.toHaveBeenCalledWith('report', expect.anything())

  await fireEvent.press(screen.getByRole('tab', { name: 'tab notes' }))
  expect(screen.getByLabelText('notes')).toBe(notes)
})
