import { useEffect, useState, type ComponentType } from 'react';

import { NO_ANSWER_MESSAGE } from '../../api/core/ApiResult';
import { Failed, Loading } from '../page/PageState';
import { Screen } from '../page/Screen';
import { ScreenHeader } from '../page/ScreenHeader';

export interface ScreenEntry {
  /** What a browser's tab and the list of its earlier pages call the screen. */
  title: string;
  component: ComponentType;
  /** It goes on when another person takes the place of the last one: the sign-in, and pages that hold others. */
  outlivesPeople?: boolean;
}

/** A screen whose code is loaded when it is first opened. */
export const screen = (title: string, load: () => Promise<ComponentType>): ScreenEntry => ({
  title,
  component: loadedWhenOpened(load, <ScreenHeader title={title} />),
});

/** The same for a tab, which has nowhere to go back to. */
export const tab = (load: () => Promise<ComponentType>): ComponentType => loadedWhenOpened(load);

function loadedWhenOpened(load: () => Promise<ComponentType>, header?: React.ReactNode): ComponentType {
  let loaded: ComponentType | undefined;

  return function LoadedWhenOpened() {
    const [Loaded, setLoaded] = useState<ComponentType | undefined>(() => loaded);
    const [failed, setFailed] = useState(false);

    useEffect(() => {
      if (Loaded || failed) return;
      load().then(
        (component) => {
          loaded = component;
          setLoaded(() => component);
        },
        () => setFailed(true),
      );
    }, [Loaded, failed]);

    if (Loaded) return <Loaded />;
    return (
      <Screen scroll={false} header={header}>
        {failed ? <Failed message={NO_ANSWER_MESSAGE} onRetry={() => setFailed(false)} /> : <Loading />}
      </Screen>
    );
  };
}
