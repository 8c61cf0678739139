import { useEffect, useState, type ComponentType } from 'react';

import { Empty, Failed, Loading } from '../../components/PageState';
import { Screen } from '../../components/Screen';
import { ScreenHeader } from '../../components/ScreenHeader';

/** A screen whose code is loaded when it is first opened. */
export function screen(load: () => Promise<ComponentType>): ComponentType {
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
      <Screen scroll={false}>
        {failed ? <Failed message="请检查网络后重试" onRetry={() => setFailed(false)} /> : <Loading />}
      </Screen>
    );
  };
}

/** Holds the place of a screen that is still to be built, under the name that leads to it. */
export function comingSoon(title: string): ComponentType {
  return function ComingSoon() {
    return (
      <Screen scroll={false} header={<ScreenHeader title={title} />}>
        <Empty icon="xdaren1" title="敬请期待" hint={`“${title}”正在建设中`} />
      </Screen>
    );
  };
}

/** The same for a tab, which has nowhere to go back to. */
export function comingSoonTab(title: string): ComponentType {
  return function ComingSoonTab() {
    return (
      <Screen scroll={false}>
        <Empty icon="xdaren1" title={title} hint="正在建设中，敬请期待" />
      </Screen>
    );
  };
}
