import type { Clock } from './Clock';
import type { PhoneKind } from './reactNativeModules';

interface Camera {
  target: { latitude: number; longitude: number };
}

/** React's component around the provider's view. */
interface View {
  props: { initialCameraPosition: Camera; onLoad?: (event: object) => void };
}

const LOADS_IN_MS = 1500;

/** The provider's map, as far as the app moves it. */
export class ShownMap {
  camera: Camera | undefined;
  private readonly loading = new WeakSet<View>();

  constructor(
    private readonly kind: PhoneKind,
    private readonly clock: Clock,
  ) {}

  /** Called on a view, as it is on phones. Android's map goes to where it opened once it has loaded, whatever came before. */
  get prototype(): object {
    const { clock, kind, loading } = this;
    const show = (camera: Camera) => (this.camera = camera);
    return {
      async moveCamera(this: View, camera: Camera) {
        show(camera);
        if (loading.has(this)) return;
        loading.add(this);
        clock.later(() => {
          if (kind === 'android') show(this.props.initialCameraPosition);
          this.props.onLoad?.({ nativeEvent: { loaded: true } });
        }, LOADS_IN_MS);
      },
    };
  }
}
