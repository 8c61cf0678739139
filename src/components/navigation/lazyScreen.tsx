import { useEffect, useState, type ComponentType } from 'react';

import { NO_ANSWER_MESSAGE } from '../../api/core/ApiResult';
import { ErrorState } from '../page/PageState';
import { ScreenPlaceholder, type ScreenPlaceholderOptions } from './ScreenPlaceholder';

export interface ScreenEntry {
  /** Title of the page, also for the browser's tab and history. */
  title: string;
  component: ComponentType;
  /**
   * Whether the page is the same for all users, such as a shop or an article. Such a page is reset when another user
   * signs in. Other pages are closed (see `PrivatePage`).
   */
  isPublic?: boolean | ((params: Record<string, unknown>) => boolean);
  /**
   * Whether the page stays as it is when another user signs in. This applies to the sign-in and to the home page with
   * its tabs.
   */
  staysOnUserSwitch?: boolean;
  /** Loads the code before the user opens the screen, so that it appears at once. */
  preload?: () => void;
}

/** Imports a file that exports the component with this name. */
type Load<Name extends string> = () => Promise<Record<Name, ComponentType>>;

/**
 * Defines a screen whose code is loaded when it is first opened. Until then, a `ScreenPlaceholder` shows its background
 * and title.
 */
export const lazyScreen = <Name extends string>(
  title: string,
  name: Name,
  load: Load<Name>,
  options?: ScreenPlaceholderOptions,
): ScreenEntry => ({
  title,
  ...createLazyComponent(name, load, { headerTitle: title, ...options }),
});

/** Defines a lazily loaded screen that is the same for all users, such as a shop. */
export const lazyPublicScreen: typeof lazyScreen = (...page) => ({ ...lazyScreen(...page), isPublic: true });

/** Returns the component of a tab whose code is loaded when the tab is first opened. */
export const lazyTab = <Name extends string>(
  name: Name,
  load: Load<Name>,
  options?: ScreenPlaceholderOptions,
): ComponentType => createLazyComponent(name, load, options, true).component;

interface Props {
  /** Passed by React Navigation. */
  route?: { params?: object };
}

function createLazyComponent<Name extends string>(
  name: Name,
  load: Load<Name>,
  options?: ScreenPlaceholderOptions,
  isTab = false,
) {
  let loaded: ComponentType | undefined;
  let loading: Promise<ComponentType> | undefined;

  /** Loads the code only once, however often it is called. After a failure, the next call tries again. */
  function loadOnce(): Promise<ComponentType> {
    if (loading) return loading;
    const promise = load().then((file) => file[name]);
    loading = promise;
    promise.then(
      (component) => (loaded = component),
      () => (loading = undefined),
    );
    return promise;
  }

  function LazyComponent({ route }: Props) {
    const [Loaded, setLoaded] = useState<ComponentType | undefined>(() => loaded);
    const [failed, setFailed] = useState(false);

    // Start loading before the placeholder is rendered, which takes a while on slow phones.
    if (!Loaded && !failed) void loadOnce();
    useEffect(() => {
      if (Loaded || failed) return;
      loadOnce().then(
        (component) => setLoaded(() => component),
        () => setFailed(true),
      );
    }, [Loaded, failed]);

    if (Loaded) return <Loaded />;
    return (
      <ScreenPlaceholder options={options} isTab={isTab} params={route?.params}>
        {failed && <ErrorState message={NO_ANSWER_MESSAGE} onRetry={() => setFailed(false)} />}
      </ScreenPlaceholder>
    );
  }

  return { component: LazyComponent, preload: () => void loadOnce().catch(() => {}) };
}
