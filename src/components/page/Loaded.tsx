import type { ScreenData } from '../../hooks/useScreenData';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { Empty, Failed, FailedCard, Loading } from './PageState';

interface Props<T> {
  of: ScreenData<T>;
  /** Pale shapes in the place of what comes. */
  pale?: React.ReactNode;
  children: (data: T) => React.ReactNode;
}

/** Draws what `useScreenData` has loaded, or says how it stands: on its way, failed, or for people who are signed in. */
export function Loaded<T>({ of: { data, failure, signedOut, reload }, pale = <Loading />, children }: Props<T>) {
  const navigation = useAppNavigation();
  if (signedOut) {
    const signIn = { label: '去登录', onPress: () => navigation.navigate('Login') };
    return <Empty icon="xwode" title="登录后查看" action={signIn} />;
  }
  if (data === undefined) return failure ? <Failed message={failure} onRetry={() => void reload()} /> : pale;
  return (
    <>
      {failure && <FailedCard message={failure} onRetry={() => void reload()} />}
      {children(data)}
    </>
  );
}
