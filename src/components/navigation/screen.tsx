import { useEffect, useState, type ComponentType } from 'react';

import { NO_ANSWER_MESSAGE } from '../../api/core/ApiResult';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { onNetworkBack } from '../../platform/device/network';
import { beginAnew } from '../../platform/page/beginAnew';
import { ErrorState } from '../page/PageState';
import { Beginning, type Look } from './Beginning';

export interface ScreenEntry {
  /** What the page is called, also in a browser's tab and in the list of its earlier pages. */
  title: string;
  component: ComponentType;
  /**
   * It is the same for everybody, such as a shop or an article, and begins anew for the next person. Any other page belongs
   * to whoever opens it, and goes when somebody else takes their place (`OwnPage`).
   */
  forEverybody?: boolean | ((params: Record<string, unknown>) => boolean);
  /** It goes on when another person takes the place of the last one: the sign-in, and the home with its tabs. */
  outlivesPeople?: boolean;
  /** Fetches its code before anybody opens it, which then begins as it is. */
  prepare?: () => void;
}

/** A file that exports the component of this name. */
type Load<Name extends string> = () => Promise<Record<Name, ComponentType>>;

/** A screen whose code is loaded when it is first opened. Until then its ground and its title are there. */
export const screen = <Name extends string>(title: string, name: Name, load: Load<Name>, look?: Look): ScreenEntry => ({
  title,
  ...loadedWhenOpened(name, load, { heading: title, ...look }),
});

/** The same for a page that belongs to nobody. */
export const publicScreen: typeof screen = (...page) => ({ ...screen(...page), forEverybody: true });

/** The same for a tab, which has nowhere to go back to. */
export const tab = <Name extends string>(name: Name, load: Load<Name>, look?: Look): ComponentType =>
  loadedWhenOpened(name, load, look, true).component;

interface Props {
  /** What a navigator tells its screens. */
  route?: { params?: object };
}

function loadedWhenOpened<Name extends string>(name: Name, load: Load<Name>, look?: Look, isTab = false) {
  let loaded: ComponentType | undefined;
  let coming: Promise<ComponentType> | undefined;

  /** Asks once, however often it is called until the answer is there. */
  function ask(): Promise<ComponentType> {
    if (coming) return coming;
    const asked = load().then((file) => file[name]);
    coming = asked;
    asked.then(
      (component) => (loaded = component),
      () => (coming = undefined),
    );
    return asked;
  }

  function LoadedWhenOpened({ route }: Props) {
    const [Loaded, setLoaded] = useState<ComponentType | undefined>(() => loaded);
    const [failed, setFailed] = useState(false);

    // The code is on its way before anything is drawn, which takes slow phones a while.
    if (!Loaded && !failed) void ask();
    useEffect(() => {
      if (Loaded || failed) return;
      ask().then(
        (component) => setLoaded(() => component),
        () => setFailed(true),
      );
    }, [Loaded, failed]);
    useEffect(() => (failed ? onNetworkBack(() => setFailed(false)) : undefined), [failed]);

    /**
     * Code that fails again may have gone with an older version: then the app begins anew. Only by this press, since at any
     * other time that could take away what people are at, such as Alipay's page.
     */
    const retry = () => {
      const { isPageVisible } = createDialogOrigin();
      setFailed(false);
      ask().catch(() => beginAnew(() => !loaded && isPageVisible()));
    };

    if (Loaded) return <Loaded />;
    return (
      <Beginning look={look} isTab={isTab} params={route?.params}>
        {failed && <ErrorState message={NO_ANSWER_MESSAGE} isOffline={false} onRetry={retry} />}
      </Beginning>
    );
  }

  return { component: LoadedWhenOpened, prepare: () => void ask().catch(() => {}) };
}
