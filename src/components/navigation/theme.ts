import { DefaultTheme, type Theme } from '@react-navigation/native';

import { colors } from '../tokens';

export const navigationTheme: Theme = {
  ...DefaultTheme,
  colors: {
    ...DefaultTheme.colors,
    primary: colors.accent,
    background: colors.background,
    card: colors.card,
    text: colors.text,
    border: colors.line,
  },
};

/** The tab bar has the same colours on both sides of the app. */
export const tabBarColors = {
  active: 'orangered',
  inactive: '#6b7280',
  background: colors.card,
  border: '#e5e7eb',
} as const;
