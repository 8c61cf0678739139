/*
 * Checks that an unknown status keeps the server's text and an empty one becomes a dash.
 */
import { getStatusBadge, statusBackendToLabel } from './orderStatus';

test.each([
  ['refunded', 'refunded'],
  ['', '—'],
])('shows a status that the app doesn’t know as the server sends it: "%s"', (status, label) => {
  expect(getStatusBadge(status)).toEqual({ label, tone: 'neutral' });
  expect(statusBackendToLabel(status)).toBe(label);
});
