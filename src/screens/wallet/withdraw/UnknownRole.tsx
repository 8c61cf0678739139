import { ErrorState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';

/** Opened for nobody's money. */
export const UnknownRole = () => (
  <Screen header={<ScreenHeader />}>
    <ErrorState title="参数错误" />
  </Screen>
);
