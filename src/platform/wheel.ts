/** For a row that goes sideways: a mouse's wheel moves it. */
export const followsWheel = {};
