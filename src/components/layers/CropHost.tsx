import { createContext, lazy, Suspense, useContext } from 'react';
import { useStore } from 'zustand';

import { waitingCrop } from '../../platform/media/cropPhoto';
import { CrashGuard } from '../page/CrashGuard';

const CropPage = lazy(() => import('./CropPage').then((module) => ({ default: module.CropPage })));

/** The page is a layer, with a host of its own in it. */
const IsCropping = createContext(false);

/** Shows what `cropPhoto` asks, over the screens and in every layer; where a layer is open already, it waits. */
export function CropHost() {
  const crop = useStore(waitingCrop);
  const isCropping = useContext(IsCropping);
  if (!crop || isCropping) return null;
  return (
    <CrashGuard key={crop.photo.uri} onBreak={() => crop.answer()}>
      <Suspense fallback={null}>
        <IsCropping value>
          <CropPage {...crop} />
        </IsCropping>
      </Suspense>
    </CrashGuard>
  );
}
