import { AppText } from '../../../components/base/AppText';
import { Template, TemplateWords } from '../common/papers/Template';

/** The letter by which a legal representative lets somebody apply for the company. */
export const AuthorizationLetterSample = () => (
  <Template link="授权书范本" title="授权书范本" close="我知道了">
    <TemplateWords>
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
    </TemplateWords>
  </Template>
);
