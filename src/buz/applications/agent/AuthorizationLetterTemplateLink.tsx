import { AppText } from '../../../components/base/AppText';
import { TemplateBox, TemplateLink } from '../common/documents/TemplateLink';

/** A link that opens a sample of the letter in which a legal representative lets someone else apply for the company. */
export const AuthorizationLetterTemplateLink = () => (
  <TemplateLink linkLabel="授权书范本" title="授权书范本" closeLabel="我知道了">
    <TemplateBox>
      <AppText kind="title" center>
        授 权 书
      </AppText>
      <AppText selectable>
        授权方（法人）：__________ 身份证号：__________ 兹授权 __________ 身份证号：__________
        代表本人办理代理商入驻相关事宜。
      </AppText>
      <AppText kind="small" color="textSoft">
        （授权方盖章）
      </AppText>
    </TemplateBox>
  </TemplateLink>
);
