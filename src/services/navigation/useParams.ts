import { useRoute } from '@react-navigation/native';

import type { RouteName, Routes } from './routes';

/**
 * Returns the parameters with which this screen was opened. Any of them may be missing, because banners and notices
 * open screens with whatever the server sends.
 */
export const useParams = <Name extends RouteName>(_screen: Name): Partial<NonNullable<Routes[Name]>> =>
  (useRoute().params ?? {}) as Partial<NonNullable<Routes[Name]>>;
