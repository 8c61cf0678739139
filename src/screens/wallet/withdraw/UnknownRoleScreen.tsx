import { ErrorState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';

/** Shown if a link contains no valid role. */
export const UnknownRoleScreen = () => (
  <Screen header={<ScreenHeader />}>
    <ErrorState title="参数错误" />
  </Screen>
);
