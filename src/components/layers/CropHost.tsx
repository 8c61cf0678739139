import { createContext, lazy, Suspense, useContext } from 'react';
import { useStore } from 'zustand';

import { waitingCrop, type WaitingCrop } from '../../platform/media/cropPhoto';
import { CrashGuard } from '../page/CrashGuard';

const loadPage = () => lazy(() => import('./CropPage').then((module) => ({ default: module.CropPage })));
let CropPage = loadPage();

/** Code that didn't come is asked for again with the next photo: `lazy` would fail for good. */
function giveUp({ fail }: WaitingCrop): void {
  CropPage = loadPage();
  fail();
}

/** The page is a layer, with a host of its own in it. */
const IsCropping = createContext(false);

/** Shows what `cropPhoto` asks, over the screens and in every layer; where a layer is open already, it waits. */
export function CropHost() {
  const crop = useStore(waitingCrop);
  const isCropping = useContext(IsCropping);
  if (!crop || isCropping) return null;
  return (
    <CrashGuard key={crop.photo.uri} onBreak={() => giveUp(crop)}>
      <Suspense fallback={null}>
        <IsCropping value>
          <CropPage {...crop} />
        </IsCropping>
      </Suspense>
    </CrashGuard>
  );
}
