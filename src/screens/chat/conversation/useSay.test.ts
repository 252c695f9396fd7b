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
  const send = jest.fn(() => {
    meanwhile?.(tolva);
    return Promise.resolve(isSent);
  });
  await say(tolva, CHAT, send, 'hello', messageType);
  expect(send).toHaveBeenCalledWith({ text: 'hello', messageType, inReplyTo: '1' });
  return [getMessageDraft(tolva, CHAT).text, tolva.getItem(replyTargetState, CHAT)?.id];
}

test.each<[string, Outcome, [string, string | undefined]]>([
  ['a text that was not sent returns with what it answers', {}, ['hello', '1']],
  ['one that was sent is gone', { isSent: true }, ['', undefined]],
  ['a quick message doesn’t turn into text', { messageType: QUICK_MESSAGE }, ['', undefined]],
  [
    'what was written since stays',
    { meanwhile: (tolva) => getMessageDraft(tolva, CHAT).setText('and') },
    ['and', undefined],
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
