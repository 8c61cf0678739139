import type { ViewProps } from 'react-native';

/** For a button that belongs to a field: on phones pressing it leaves the cursor where it is. */
export const keepFocus: ViewProps = {};
