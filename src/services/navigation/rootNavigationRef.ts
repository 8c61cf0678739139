import { createNavigationContainerRef } from '@react-navigation/native';

import { setCurrentPageGetter } from '../../platform/alerts/dialogValidity';
import type { RootStackParamList } from './routes';

/** Navigates in the root stack from code outside its screens. Check `isReady` first. */
export const rootNavigationRef = createNavigationContainerRef<RootStackParamList>();

setCurrentPageGetter(() => (rootNavigationRef.isReady() ? rootNavigationRef.getCurrentRoute()?.key : undefined));
