import type { Clock } from './Clock';
import type { PhoneKind } from './reactNativeModules';

interface Camera {
  target: { latitude: number; longitude: number };
}

/** The React component that shows the map. */
interface View {
  props: { initialCameraPosition: Camera; onLoad?: (event: object) => void };
}

const LOAD_MS = 1500;

/** Imitates the native map, but only its camera. */
export class NativeMap {
  camera: Camera | undefined;
  private readonly loadingViews = new WeakSet<View>();

  constructor(
    private readonly kind: PhoneKind,
    private readonly clock: Clock,
  ) {}

  /**
   * Methods that the app calls on the map's component. On Android, the map jumps back to its initial position when it
   * has loaded, even if the app has moved it.
   */
  get viewPrototype(): object {
    const { clock, kind, loadingViews } = this;
    const moveTo = (camera: Camera) => (this.camera = camera);
    return {
      async moveCamera(this: View, camera: Camera) {
        moveTo(camera);
        if (loadingViews.has(this)) return;
        loadingViews.add(this);
        clock.setSystemTimeout(() => {
          if (kind === 'android') moveTo(this.props.initialCameraPosition);
          this.props.onLoad?.({ nativeEvent: { loaded: true } });
        }, LOAD_MS);
      },
    };
  }
}
