import { createNavigationContainerRef } from '@react-navigation/native';

import { setCurrentPageGetter } from '../../platform/alerts/dialogValidity';
import type { RootStackParamList } from './routes';

/** Opens routes of the root stack from outside its screens; ask `isReady` first. */
export const rootNavigationRef = createNavigationContainerRef<RootStackParamList>();

setCurrentPageGetter(() => (rootNavigationRef.isReady() ? rootNavigationRef.getCurrentRoute()?.key : undefined));
