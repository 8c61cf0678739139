/*
 * Overrides five colours of the navigation library's default theme and takes the tab bar's line
 * from its border, so the two stay equal.
 */
import { DefaultTheme, type Theme } from '@react-navigation/native';

import { colors } from '../../components/tokens';

export const navigationTheme: Theme = {
  ...DefaultTheme,
  colors: {
    ...DefaultTheme.colors,
    primary: '#2563eb',
    background: '#f8fafc',
    card: '#ffffff',
    text: '#0f172a',
    border: '#e5e7eb',
  },
};

export const tabBarColors = {
  active: 'orangered',
  inactive: '#6b7280',
  ground: colors.card,
  line: navigationTheme.colors.border,
} as const;
