import { createNavigationContainerRef } from '@react-navigation/native';

import { setPageInFront } from '../../platform/alerts/page';
import type { RootStackParamList } from './routes';

/** Opens routes of the root stack from outside its screens; ask `isReady` first. */
export const rootNavigationRef = createNavigationContainerRef<RootStackParamList>();

setPageInFront(() => (rootNavigationRef.isReady() ? rootNavigationRef.getCurrentRoute()?.key : undefined));
