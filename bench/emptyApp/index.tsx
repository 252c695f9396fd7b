/*
 * Mounts a page with one short text, whose test id shows when it is drawn.
 */
import 'expo';
import { AppRegistry, Text, View } from 'react-native';

function EmptyApp() {
  return (
    <View>
      <Text testID="text">Hello</Text>
    </View>
  );
}

AppRegistry.registerComponent('EmptyApp', () => EmptyApp);
AppRegistry.runApplication('EmptyApp', { rootTag: document.getElementById('root') });
