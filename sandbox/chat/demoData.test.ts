/*
 * Looks for repeated demo messages by turning each one's content into JSON text; a repeat is an
 * entry whose first match lies earlier.
 */
import { sandboxForEachTest } from '../../tests/sandboxForEachTest';
import { Chat } from './Chat';

const sandbox = sandboxForEachTest();

test('the long demo chat between two friends contains no message twice', () => {
  const talk = sandbox.server.getState(Chat).getHistory('person-lin', 'c2c_person-xu', Infinity);
  const said = talk.map((message) => JSON.stringify(message.textElem ?? message.customElem));
  expect(said.filter((words, place) => said.indexOf(words) !== place)).toEqual([]);
});
