/*
 * Checks that typing or pasting into the code field reports only the branch code, whatever labels,
 * spaces, dashes or account numbers surround it.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';

import { CnapsManualEntryFields } from './CnapsManualEntryFields';

// In the third row both numbers have 12 digits, so only the label tells them apart.
test.each([
  ['账号：5200 1433 6360 5000 1234 行号：105701002345', '105701002345'],
  ['行号 1057 0100 2345，账号 52001433636050001234', '105701002345'],
  ['账 号：133012345678 行 号：105701002345', '105701002345'],
  ['1057-0100-2345', '105701002345'],
  ['1057', '1057'],
])('finds the number of the bank branch in a pasted text: "%s" → %s', (text, cnapsCode) => {
  const onChange = jest.fn();
  render(<CnapsManualEntryFields form={undefined} cnapsCode="" cnapsName="" onChange={onChange} />);
  fireEvent.changeText(screen.getByLabelText('联行号（仅数字）'), text);
  expect(onChange).toHaveBeenCalledWith({ cnapsCode, cnapsName: '' });
});
