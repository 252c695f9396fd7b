/** The server a development build talks to; `adb reverse tcp:8090 tcp:8090` brings it onto a phone. */
export const developmentServerUrl = 'http://127.0.0.1:8090';
