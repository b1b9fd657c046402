import { Text, View } from 'react-native'

export default function Index() {
  return (
    <View style={{ padding: 40, marginStart: 30 }}>
      <Text>ترفيو</Text>
    </View>
  )
}
