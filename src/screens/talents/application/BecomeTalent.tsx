/*
 * Builds the page for users who aren't talents yet and guards the way to the application form. A
 * press on the card's button first passes the sign-in check, then a request for the real-name
 * status, and opens the sheet only if that is 'success'. The page loads the application and shares
 * it with the apply card, the reason for a rejection and the sheet, so a reload from the sheet
 * updates them together.
 */
import { useState } from 'react';

import { NO_REALNAME_AUTH } from '../../../api/account/realName';
import { apiService } from '../../../api/ApiService';
import { defaultIfNotFound, REQUEST_FAILED_MESSAGE } from '../../../api/core/ApiResult';
import { readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { SampleActivityTicker } from '../../../components/figures/SampleActivityTicker';
import { ListRow, Section } from '../../../components/lists/ListRow';
import { Screen } from '../../../components/page/Screen';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useScreenData } from '../../../hooks/useScreenData';
import { showAlert, showConfirm } from '../../../platform/alerts/dialogs';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { askToSignIn } from '../../../services/session/askToSignIn';
import { refreshConsumerAccount } from '../../../services/session/consumerAccount';
import { ReferrerCard } from '../ReferrerCard';
import { TalentHeader } from '../TalentHeader';
import { getTalentTheme } from '../talentTheme';
import { getApplicationStatus } from './applicationStatus';
import { ApplyCard } from './ApplyCard';
import { ApplySheet } from './ApplySheet';

/** Shows what talents (达人) earn, and lets the user apply to become one. */
export function BecomeTalent() {
  const navigation = useAppNavigation();
  // An empty or refused answer counts as having no referrer, so neither of them shows up as an
  // error.
  const referrer = useScreenData(() => apiService.getMyReferrer(), {
    whenEmpty: { hasReferrer: false },
    whenRefused: { hasReferrer: false },
  });
  // The sheet reloads through this same loader, so an approval that is noticed there refreshes the
  // account too.
  const application = useScreenData(loadApplication, { whenEmpty: 'failed' });
  // The function given to run covers the request and the dialogs, so the card's button is busy for
  // the whole check.
  const { busy, run } = useOneAtATime();
  const [isApplying, setApplying] = useState(false);
  const status = getApplicationStatus(application.data);

  const apply = () => {
    if (application.isSignedOut) return askToSignIn('申请达人');
    void run(async (dialogOrigin) => {
      const origin = { ...dialogOrigin, actionName: '申请达人' };
      // A "not found" answer is replaced by NO_REALNAME_AUTH, so a user without a verification
      // isn't shown an error.
      const { success, data, message, requiresLogin } = defaultIfNotFound(
        await apiService.getRealnameAuthStatus(),
        NO_REALNAME_AUTH,
      );
      // The request takes time. If the user has left the page meanwhile, neither a dialog nor the
      // sheet may appear over another screen.
      if (requiresLogin || !navigation.isFocused()) return;
      if (!success) return showAlert(origin, '提示', message || REQUEST_FAILED_MESSAGE);
      if (data?.status === 'success') return setApplying(true);
      const wantsToVerify = await showConfirm(origin, '提示', '申请达人需先完成实名认证', {
        yes: '去认证',
        no: '取消',
      });
      if (wantsToVerify) navigation.navigate('RealNameAuth');
    });
  };

  return (
    <Screen header={<TalentHeader theme={getTalentTheme(false)} />}>
      {!referrer.isSignedOut && <ReferrerCard referrer={referrer} />}
      <SampleActivityTicker lineCount={[8, 12]} applicationShare={0.45} />
      <ApplyCard status={status} busy={busy} onApply={apply} />
      {status === 'rejected' && (
        <Card>
          <AppText strong>未通过原因</AppText>
          <AppText color="textSoft">{readText(application.data?.rejectReason) || '您的申请未通过审核'}</AppText>
        </Card>
      )}
      <Section>
        <ListRow icon="rules" label="达人规则" onPress={() => navigation.navigate('TalentRules')} />
      </Section>
      <ApplySheet visible={isApplying} application={application} onClose={() => setApplying(false)} />
    </Screen>
  );
}

/**
 * Loads the user's application. If it was accepted, also reloads the account, which decides whether the user sees this
 * page or the talent centre.
 */
async function loadApplication() {
  // The answer is returned unchanged, and the refresh of the account isn't awaited, so it can't
  // delay the page.
  const result = await apiService.getPromoterApplyInfo();
  if (getApplicationStatus(result.data) === 'approved') void refreshConsumerAccount();
  return result;
}
