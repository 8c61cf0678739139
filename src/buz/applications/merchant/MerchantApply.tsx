import { readText } from '../../../api/core/fields';
import { useHolder } from '../../../domains/money/useHolder';
import { useAuth } from '../../../services/session/AuthContext';
import { useApplyCheck } from '../common/applicationDesk';
import { momentOf } from '../common/moments';
import { DetailView } from '../common/review/DetailView';
import { ReviewView } from '../common/review/ReviewView';
import { refusalOf } from '../common/reviewState';
import { useApplicationForm } from '../common/useApplicationForm';
import { useApplicationPlace } from '../common/useApplicationPlace';
import { ApplyView } from './ApplyView';
import { MenuView } from './MenuView';
import { merchantDesk } from './merchantDesk';
import { EMPTY, hasContent } from './merchantForm';
import { merchantDrafts, restoreDraft } from './restoreDraft';
import { useReentry } from './useReentry';

/** Applying to open a shop, and what has become of it. */
export function MerchantApply() {
  const { lastUserKey } = useAuth();
  // What somebody has filled in is not for the next one who signs in.
  return <Application key={lastUserKey} />;
}

function Application() {
  const { realName = '', idCard = '' } = useHolder().data ?? {};
  const check = useApplyCheck(merchantDesk);
  const form = useApplicationForm({
    drafts: merchantDrafts,
    empty: EMPTY,
    hasContent,
    restore: restoreDraft,
    account: { legalPersonName: realName, legalPersonIdCard: idCard },
    idCard,
  });
  const ways = useReentry(form);
  const { place, apply, review, openDetail, openMenu, tellSent, transfer } = useApplicationPlace({
    route: 'MerchantApply',
    form,
    check,
    sent: '您的店铺商家申请已提交，我们将在1-3个工作日内完成审核，请耐心等待。审核结果将通过短信通知您。',
  });

  return (
    <>
      {place.view === 'menu' && <MenuView ways={ways} onApply={apply} onReview={review} />}
      {place.view === 'apply' && <ApplyView form={form} onBack={openMenu} onSent={tellSent} />}
      {place.view === 'review' && (
        <ReviewView
          desk={merchantDesk}
          hint="您还没有提交过申请，请先申请成为商家"
          wordsOf={(row) => ({
            title: readText(row.shopName) || '店铺申请',
            lines: [
              `申请编号：${readText(row.applicationNumber)}`,
              `申请时间：${momentOf(row.applyDate)}`,
              `推荐人：${readText(row.recommenderNickname) || (row.recommenderUuid ? '已关联' : '未填写')}`,
              ...(row.reviewDate ? [`审核时间：${momentOf(row.reviewDate)}`] : []),
            ],
            reason: refusalOf(row),
            good: '恭喜您！该申请已通过审核。线上合同签署功能即将开放，请留意平台通知。',
          })}
          mayApply={!check.data?.hasPendingOrApproved}
          onApply={apply}
          onOpen={openDetail}
          onBack={openMenu}
        />
      )}
      {place.view === 'reviewDetail' && (
        <DetailView desk={merchantDesk} id={place.id} ways={ways} onApply={apply} onBack={review} />
      )}
      {transfer}
    </>
  );
}
