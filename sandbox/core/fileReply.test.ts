/*
 * Checks the status, body and Content-Range of `fileReply` with ten bytes whose digits equal their
 * positions.
 */
import { fileReply } from './fileReply';

const bytes = Buffer.from('0123456789');

// End 99 is cut to 9, "-3" starts at 10 - 3 = 7, and start 10 exceeds 9.
test.each([
  [undefined, 200, '0123456789', undefined],
  ['bytes=2-4', 206, '234', 'bytes 2-4/10'],
  ['bytes=7-', 206, '789', 'bytes 7-9/10'],
  ['bytes=7-99', 206, '789', 'bytes 7-9/10'],
  ['bytes=-3', 206, '789', 'bytes 7-9/10'],
  ['bytes=10-', 416, '', 'bytes */10'],
])('sends the part of a file that the Range header asks for: %s', (range, status, body, where) => {
  const reply = fileReply(bytes, { path: '/clip.mp4', headers: { range } });
  expect([reply.status, String(reply.body), reply.headers['Content-Range']]).toEqual([status, body, where]);
});
