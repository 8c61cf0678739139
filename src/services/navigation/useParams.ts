import { useRoute } from '@react-navigation/native';

import type { RouteName, Routes } from './routes';

/**
 * What this screen was opened with. Banners and notices open screens with whatever the platform sends, so every
 * parameter may be missing.
 */
export const useParams = <Name extends RouteName>(_screen: Name): Partial<NonNullable<Routes[Name]>> =>
  (useRoute().params ?? {}) as Partial<NonNullable<Routes[Name]>>;
