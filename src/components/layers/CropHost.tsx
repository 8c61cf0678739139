import { lazy, Suspense, useContext, useSyncExternalStore } from 'react';

import { crops } from '../../platform/media/cropPhoto';
import { CrashGuard } from '../page/CrashGuard';
import { PlaceContext } from './place';

const CropPage = lazy(() => import('./CropPage').then((module) => ({ default: module.CropPage })));

/** Shows what `cropPhoto` asks, over the screens and in every layer; the uppermost one is seen. */
export function CropHost() {
  const crop = useSyncExternalStore(crops.subscribe, crops.current);
  const place = useContext(PlaceContext);
  const covered = useSyncExternalStore(place.subscribe, () => place.current() !== undefined);
  if (!crop || covered) return null;
  return (
    <CrashGuard key={crop.photo.uri} onBreak={() => crop.answer()}>
      <Suspense fallback={null}>
        <CropPage {...crop} />
      </Suspense>
    </CrashGuard>
  );
}
