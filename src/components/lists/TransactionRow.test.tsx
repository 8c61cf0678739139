/*
 * Finds each row's amount by its exact text, so wrong decimals or signs fail before the colour is
 * compared.
 */
import { render, screen } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';

import { colors } from '../tokens';
import { TransactionRow } from './TransactionRow';

// Both zeros expect `accentText`, but by different paths: diamonds through `out`, money through
// `in`.
test.each([
  ['diamonds', 0, '0', 'accentText'],
  ['diamonds', 60, '+60', 'success'],
  ['money', 0, '0.00', 'accentText'],
] as const)(
  'shows the amount of a transaction with its sign and colour: %s %s → %s, %s',
  (of, amount, words, color) => {
    render(<TransactionRow currency={of} title="签到" time="12-22 08:12" amount={amount} />);
    expect(StyleSheet.flatten(screen.getByText(words).props.style).color).toBe(colors[color]);
  },
);
