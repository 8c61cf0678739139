/*
 * Builds the settings screen from independent sections, each of which loads and changes its own
 * data. The screen itself decides only between these sections and the signed-out state. The
 * account section also owns the two referrer sheets and shows a single row for them, chosen by the
 * rebind status. After a successful rebind, the sheet reports back through `onRebound`, and the
 * row changes from rebinding to viewing the records.
 */
import { useState } from 'react';

import { ListRow, Section } from '../../components/lists/ListRow';
import { SpacedSections } from '../../components/lists/SpacedSections';
import { SignedOutState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { getAppVersionText } from '../../platform/device/appVersion';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useAuth } from '../../services/session/AuthContext';
import { NotificationSection } from './NotificationSection';
import { PrivacySection } from './PrivacySection';
import { ChangeReferrerSheet } from './referrer/ChangeReferrerSheet';
import { ReferrerHistorySheet } from './referrer/ReferrerHistorySheet';
import { useReferrerRebindStatus } from './referrer/useReferrerRebindStatus';
import { SignOutAndDeactivateButtons } from './SignOutAndDeactivateButtons';

export function Settings() {
  // While the session is still loading, the sections are shown too. Otherwise a signed-in user
  // could briefly see the signed-out state.
  const { isLoggedIn, isLoading } = useAuth();
  return (
    <Screen header={<ScreenHeader title="设置" />}>
      {isLoggedIn || isLoading ? (
        <SpacedSections>
          <AccountSection />
          <PrivacySection />
          <NotificationSection />
          <OtherSection />
          <SignOutAndDeactivateButtons />
        </SpacedSections>
      ) : (
        <SignedOutState />
      )}
    </Screen>
  );
}

function AccountSection() {
  const { navigate } = useAppNavigation();
  const { canRebind, hasRecords, isLoading, onRebound } = useReferrerRebindStatus();
  // One value for both sheets, so they can't be open together. Undefined means that both are
  // closed.
  const [sheet, setSheet] = useState<'rebind' | 'records'>();
  const close = () => setSheet(undefined);
  // The sheets are siblings of the section and not children of the rows. `onRebound` sets
  // `canRebind` to false and so removes the rebind row, but `ChangeReferrerSheet` stays mounted
  // and can finish its work.
  return (
    <>
      <Section title="账户设置">
        <ListRow icon="idCard" label="实名认证" onPress={() => navigate('RealNameAuth')} />
        <ListRow icon="xzhanghao" label="账户安全" onPress={() => navigate('AccountSecurity')} />
        <ListRow icon="xshouhuodizhi" label="收货地址" onPress={() => navigate('Address')} />
        {/* Nearly every user has one of these two rows. Show a row from the start: if it appeared late, it would move the others under the user's finger. */}
        {canRebind || isLoading ? (
          <ListRow icon="userPen" label="换绑推荐人" disabled={isLoading} onPress={() => setSheet('rebind')} />
        ) : (
          hasRecords && <ListRow icon="userPen" label="查看换绑记录" onPress={() => setSheet('records')} />
        )}
      </Section>
      <ChangeReferrerSheet visible={sheet === 'rebind'} onClose={close} onRebound={onRebound} />
      <ReferrerHistorySheet visible={sheet === 'records'} onClose={close} />
    </>
  );
}

function OtherSection() {
  const { navigate } = useAppNavigation();
  return (
    <Section title="其他">
      <ListRow icon="xbangzhuzhongxin" label="帮助中心" onPress={() => navigate('Help')} />
      <ListRow icon="xguanyu" label="关于我们" value={getAppVersionText()} onPress={() => navigate('About')} />
    </Section>
  );
}
