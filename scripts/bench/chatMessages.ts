// Prints how long chat takes to convert the SDK's messages into its own. Run it with: npx tsx
// scripts/bench/chatMessages.ts
import type { SdkMessage } from '../../src/platform/chat/chatSdk.types';
import { ChatState } from '../../src/services/chat/ChatState';
import { createMessageConverter } from '../../src/services/chat/messageConverter';

const COUNT = 10_000;
const RUNS = 15;

/**
 * A mixture of plain text, a reply whose quotation is JSON inside a string, a custom picture
 * message and a sound. The list below repeats them in turn, 2,500 of each.
 */
const kinds: SdkMessage[] = [
  { elemType: 1, textElem: { text: '今天下班早，要不要去花溪吃粉？' } },
  {
    elemType: 1,
    textElem: { text: '好' },
    cloudCustomData: '{"messageReply":{"messageID":"m1","messageAbstract":"在吗","messageSender":"you"}}',
  },
  { elemType: 2, customElem: { data: '{"type":"image","url":"https://pictures.example/1.jpg"}' } },
  { elemType: 4, soundElem: { url: 'https://sounds.example/1.m4a', duration: 12 } },
];
const now = Math.floor(Date.now() / 1000);
/**
 * Index 0 is the newest, and each further message is a minute older. Every third comes from "me",
 * the others from "you".
 */
const sent = Array.from({ length: COUNT }, (_, index): SdkMessage => ({
  ...kinds[index % kinds.length],
  msgID: `m${index}`,
  sender: index % 3 ? 'you' : 'me',
  timestamp: now - index * 60,
  status: 2,
}));

// Create the messages from JSON, as the SDK does.
const messages = JSON.parse(JSON.stringify(sent)) as SdkMessage[];

const state = new ChatState();
// Set before the conversions start, so that the state knows whose messages "me" sent.
state.currentUserID = 'me';
const { convertSDKMessageToIMessage } = createMessageConverter(state);

const times = Array.from({ length: RUNS }, () => {
  const start = performance.now();
  for (const message of messages) convertSDKMessageToIMessage(message, false);
  return performance.now() - start;
});
/**
 * The first run is reported separately, because the engine hasn't optimised the code yet.
 */
const [first = 0] = times;
/**
 * With 15 runs, index 7 is the exact middle, so a few slow runs hardly matter.
 */
const median = times.toSorted((a, b) => a - b)[Math.floor(RUNS / 2)]!;
console.log(
  `Chat: ${COUNT.toLocaleString('en')} messages in ${median.toFixed(1)} ms (the first time ${first.toFixed(1)} ms)`,
);
