/*
 * Checks only the address that reaches the mocked `createVideoThumbnail`: no video is read.
 */
import { createVideoThumbnail } from 'react-native-compressor';

import { saveFirstFrame } from './saveFirstFrame';

jest.mock('react-native-compressor', () => ({ createVideoThumbnail: jest.fn() }));

// In the third row, no hex digits follow `%`, so it becomes `%25`. In the second, `%E5` is already
// encoded and stays.
test.each([
  ['https://cdn.example/夜市 1.mp4?v=1', 'https://cdn.example/%E5%A4%9C%E5%B8%82%201.mp4?v=1'],
  ['https://cdn.example/%E5%A4%9C.mp4', 'https://cdn.example/%E5%A4%9C.mp4'],
  ['https://cdn.example/100%|a.mp4', 'https://cdn.example/100%25%7Ca.mp4'],
  ['/cache/夜 1.mp4', 'file:///cache/%E5%A4%9C%201.mp4'],
])('escapes special characters in the address of a video: %s', async (address, asked) => {
  await saveFirstFrame(address);
  expect(createVideoThumbnail).toHaveBeenLastCalledWith(asked);
});
