import { createContext, lazy, Suspense, useContext } from 'react';
import { useStore } from 'zustand';

import { pendingCrop, type PendingCrop } from '../../platform/media/cropArea';
import { ErrorBoundary } from '../page/ErrorBoundary';

const loadPage = () => lazy(() => import('./CropPage').then((module) => ({ default: module.CropPage })));
let CropPage = loadPage();

/**
 * Reports that the crop page couldn't be loaded or has crashed. `lazy` never repeats a failed import, so the next photo
 * needs a new lazy component.
 */
function failCrop({ fail }: PendingCrop): void {
  CropPage = loadPage();
  fail();
}

/**
 * True inside the crop page. The crop page is a `ModalLayer`, and each `ModalLayer` renders a `CropHost`. The host
 * inside the crop page must not open the page again.
 */
const IsInsideCropPageContext = createContext(false);

/**
 * Opens the crop page when `pickCropArea` asks for it. Each `ModalLayer` renders a host, too, so that the page can open
 * above the topmost layer. The hosts of the layers below wait, so the page opens only once.
 */
export function CropHost() {
  const crop = useStore(pendingCrop);
  const isCropping = useContext(IsInsideCropPageContext);
  if (!crop || isCropping) return null;
  return (
    <ErrorBoundary key={crop.photo.uri} onCrash={() => failCrop(crop)}>
      <Suspense fallback={null}>
        <IsInsideCropPageContext value>
          <CropPage {...crop} />
        </IsInsideCropPageContext>
      </Suspense>
    </ErrorBoundary>
  );
}
