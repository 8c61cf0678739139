import { createNavigationContainerRef } from '@react-navigation/native';

import { setPageInFront } from '../../platform/alerts/page';
import { sessionState } from '../session/session';
import type { RootStackParamList } from './routes';

/** Opens routes of the root stack from outside its screens; ask `isReady` first. */
export const rootNavigationRef = createNavigationContainerRef<RootStackParamList>();

/** The same page begins anew for the next person. */
setPageInFront(() =>
  rootNavigationRef.isReady() ? `${rootNavigationRef.getCurrentRoute()?.key} ${sessionState().peopleShown}` : undefined,
);
