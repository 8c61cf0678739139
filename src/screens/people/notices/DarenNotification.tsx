/*
 * Lists the notices of the `vaxo_dr` account and decides where a press on each one leads.
 * `NoticesPage` loads the messages and calls `renderNotice` per message, which parses the text for
 * the card and looks up a destination separately. The footer offers two fixed ways on, to
 * `DarenAssessment` and to `Promote`.
 */
import { Button, ButtonRow } from '../../../components/controls/Button';
import { TALENT_ACCOUNT } from '../../../domains/chat/noticeAccounts';
import type { IMessage } from '../../../services/chat/IMessage';
import type { RouteName } from '../../../services/navigation/routes';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { findCampaignTarget, mentionsPromotion, parseTalentNotice } from '../../../services/notices/talentNotices';
import { NoticeCard } from './NoticeCard';
import { NoticesPage } from './NoticesPage';

/** Shows notifications for 达人 (users who recommend shops), such as about their campaigns. */
export function DarenNotification() {
  const navigation = useAppNavigation();
  const openPromote = () => navigation.navigate('Promote');

  const renderNotice = (message: IMessage) => {
    const notice = parseTalentNotice(message);
    const campaign = findCampaignTarget(message);
    // A campaign target wins; failing that, a notice that mentions promotion opens `Promote`. With
    // neither, `open` is undefined and `NoticeCard` returns the plain card without a `Touchable`,
    // so the constant `hasTarget` has no effect there.
    const open = campaign
      ? () => navigation.navigate(campaign.route as RouteName, campaign.params as never)
      : mentionsPromotion(notice)
        ? openPromote
        : undefined;
    return <NoticeCard hasTarget account={TALENT_ACCOUNT} notice={notice} onPress={open} />;
  };
  return (
    <NoticesPage
      account="vaxo_dr"
      title={TALENT_ACCOUNT.name}
      empty={{ title: '暂无达人之家通知', hint: '审核与活动通知将在此显示' }}
      renderNotice={renderNotice}
      footer={
        <ButtonRow equalWidths>
          <Button
            kind="outline"
            size="medium"
            icon="xkaoheguanli-xuanzhong"
            label="考核认证"
            onPress={() => navigation.navigate('DarenAssessment')}
          />
          <Button kind="outline" size="medium" icon="xwo" label="我的账户" onPress={openPromote} />
        </ButtonRow>
      }
    />
  );
}
