/*
 * Runs say with a mocked send and looks at what is left in the chat: the field's text and the
 * picked message. The table covers a single message with one event while it is being sent; the
 * last test covers several that fail out of order.
 */
import { MessageType } from '#/proto/rtm/v1/rtm';
import { signInState, Tolva } from '#/state';
import { aMessage } from '../testing/aMessage';
import { getMessageDraft, replyTargetState } from './messageDrafts';
import { say } from './useSay';

const CHAT = 'ann';
const { REGULAR_MESSAGE, QUICK_MESSAGE } = MessageType;

interface Outcome {
  messageType?: MessageType;
  isSent?: boolean;
  meanwhile?: (tolva: Tolva) => void;
}

/** Answers a message, and tells what stands in the chat's field afterwards. */
async function answer({ messageType = REGULAR_MESSAGE, isSent = false, meanwhile }: Outcome) {
  const tolva = new Tolva();
  tolva.setItem(replyTargetState, CHAT, aMessage(1));
  // The event runs inside send, after say has cleared the picked message and before it learns the
  // outcome.
  const send = jest.fn(() => {
    meanwhile?.(tolva);
    return Promise.resolve(isSent);
  });
  await say(tolva, CHAT, send, 'hello', messageType);
  expect(send).toHaveBeenCalledWith({ text: 'hello', messageType, inReplyTo: '1' });
  return [getMessageDraft(tolva, CHAT).text, tolva.getItem(replyTargetState, CHAT)?.id];
}

// The defaults are a regular text that fails. Once something else is in the field, the text
// returns in front of it, but the answered message is not picked again.
test.each<[string, Outcome, [string, string | undefined]]>([
  ['a text that was not sent returns with what it answers', {}, ['hello', '1']],
  ['one that was sent is gone', { isSent: true }, ['', undefined]],
  ['a quick message doesn’t turn into text', { messageType: QUICK_MESSAGE }, ['', undefined]],
  [
    'what was written since stays, behind it',
    { meanwhile: (tolva) => getMessageDraft(tolva, CHAT).setText('and') },
    ['hello\nand', undefined],
  ],
  [
    'what was picked since stays',
    { isSent: true, meanwhile: (tolva) => tolva.setItem(replyTargetState, CHAT, aMessage(2)) },
    ['', '2'],
  ],
  [
    'nothing returns to another user',
    { meanwhile: (tolva) => tolva.get(signInState).end() },
    ['', undefined],
  ],
])('%s', async (_, outcome, expected) => expect(await answer(outcome)).toEqual(expected));

test('texts that fail in any order return in the one in which they were said, and what came back is not doubled', async () => {
  const now = jest.spyOn(Date, 'now');
  const tolva = new Tolva();
  const draft = getMessageDraft(tolva, CHAT);
  const fail = new Map<string, () => void>();
  const saying = ['one', 'two', 'three'].map((text, index) => {
    // Becomes the saidAt of this text: 0, 1 or 2. One value is enough, as say reads the clock
    // before its first await.
    now.mockReturnValueOnce(index);
    const failure = new Promise<boolean>((resolve) => fail.set(text, () => resolve(false)));
    return say(tolva, CHAT, () => failure, text, REGULAR_MESSAGE);
  });
  // The field goes from 'two' to 'two\nand' by the user's edit, then to 'one\ntwo\nand', and at
  // last 'three' is put between 'two' and 'and'.
  for (const [index, text] of [
    [1, 'two'],
    [0, 'one'],
    [2, 'three'],
  ] as const) {
    fail.get(text)?.();
    await saying[index];
    if (text === 'two') draft.setText(`${draft.text}\nand`);
  }
  expect(draft.text).toBe('one\ntwo\nthree\nand');

  // The whole field is sent as one text and fails again. The emptied field no longer begins with
  // the returned texts, so these are forgotten and only the new one comes back.
  const all = draft.text;
  draft.setText('');
  await say(tolva, CHAT, () => Promise.resolve(false), all, REGULAR_MESSAGE);
  expect(draft.text).toBe(all);
});
