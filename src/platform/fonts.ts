import { Platform } from 'react-native';

/** Letters of one width, as in source code. */
export const MONOSPACE = Platform.OS === 'ios' ? 'ui-monospace' : 'monospace';
