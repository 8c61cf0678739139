import { createNavigationContainerRef } from '@react-navigation/native';

import type { RootStackParamList } from './routes';

/** Opens routes of the root stack from outside its screens; ask `isReady` first. */
export const rootNavigationRef = createNavigationContainerRef<RootStackParamList>();
