import { type Ref, useImperativeHandle, useRef } from 'react';
import { StyleSheet } from 'react-native';
import { WebView } from 'react-native-webview';

export interface WebFrameHandle {
  /** Calls a function without arguments on a global object of the page, when the page has them. */
  call(objectName: string, functionName: string): void;
}

export interface WebFrameProps {
  ref?: Ref<WebFrameHandle>;
  url: string;
  /** Gets each text that a page in the frame posts, and the address of that page. */
  onMessage: (text: string, pageUrl: string) => void;
  /** Called when the page could not be loaded. */
  onFailure: () => void;
}

/** A web page that fills its place, without scrolling. */
export function WebFrame({ ref, url, onMessage, onFailure }: WebFrameProps) {
  const webView = useRef<WebView>(null);
  useImperativeHandle(ref, () => ({
    call: (objectName, functionName) =>
      webView.current?.injectJavaScript(`window.${objectName}?.${functionName}?.(); true;`),
  }));
  return (
    <WebView
      ref={webView}
      source={{ uri: url }}
      originWhitelist={['*']}
      scrollEnabled={false}
      allowsBackForwardNavigationGestures={false}
      onMessage={({ nativeEvent }) => onMessage(nativeEvent.data, nativeEvent.url)}
      onError={onFailure}
      onHttpError={onFailure}
      style={styles.frame}
    />
  );
}

const styles = StyleSheet.create({ frame: { flex: 1, backgroundColor: 'transparent' } });
