import { StepHeading } from '../../common/ApplicationFormScreen';
import { Notice } from '../../common/Notice';

/** Step 6, only for company accounts: explains the transfer that follows the submission. */
export const TransferInfoStep = () => (
  <>
    <StepHeading
      title="对公打款验证"
      hint="您选的是公司对公收款。请先点下面「提交申请」；提交成功后，按页面提示用您填的公司账户转一小笔钱完成确认即可。"
    />
    <Notice
      title="验证流程说明"
      lines={[
        '1. 点「提交申请」后，会告诉您要转多少钱（一般不到 1 元）；网银用途/附言写「打款验证」即可。',
        '2. 请用您在本申请里填写的公司账户去转，公司名和账号要跟您填的一致。不要用个人卡、支付宝、微信或别的公司账户，即使用了我们也对不上。',
        '3. 转完后，在弹窗里或「审核进度 → 申请详情」里点「我已打款」，我们查到账后会继续帮您审。',
        '4. 这一步没确认好之前，您的开店申请还不能最终通过。',
      ]}
    />
  </>
);
