import { useState } from 'react';

import { apiService } from '../../../api/ApiService';
import { readText } from '../../../api/core/fields';
import { hasContent } from '../../../components/richText/wordsOf';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useScreenData } from '../../../hooks/useScreenData';
import { showAlert } from '../../../platform/alerts/alert';
import { tellAndWait } from '../../../platform/alerts/ask';
import { tellUndone } from '../../../services/settle/tellUndone';
import { agreementHtmlForRender } from './agreementHtml';
import { takeStep } from './standing';

/** The page asks for it as it opens, before anybody knows whether it is to be read first. */
export const useAgreementText = () =>
  useScreenData(() => apiService.getTalentAssessmentAgreement(), { shared: 'assessment agreement', none: 'failed' });

/** The agreement as it is to be read, if there is anything that could be agreed to. */
export function useAgreement() {
  const agreement = useAgreementText();
  const html = agreementHtmlForRender(agreement.data?.content);
  return { ...agreement, html, isThere: hasContent(html), version: readText(agreement.data?.version) || 'v1' };
}

/** What somebody has agreed to and signed so far, on whichever tab they are. */
export function useContract(onSigned: () => void) {
  const [agreedVersion, setAgreedVersion] = useState<string>();
  const [signature, setSignature] = useState<string>();
  const { busy, run } = useOneAtATime();

  /** `onRefused`: there may be a newer agreement. */
  const submit = (version: string, onRefused: () => void) =>
    run(async (pressed) => {
      if (agreedVersion !== version) return showAlert('提示', '请先阅读协议并勾选「我已阅读并同意上述协议」');
      if (!signature) return showAlert('提示', '请在手写板中签名并点「确认签名」');
      const contract = { agreement_version: version, signature_image: signature };
      return takeStep(
        'contractSigned',
        {
          of: 'contract',
          content: contract,
          send: ({ content }) => apiService.postTalentAssessmentContractSign(content),
          failed: '签约失败',
        },
        async (result, matter) => {
          if (tellUndone(result, matter)) return onRefused();
          setSignature(undefined);
          onSigned();
          await tellAndWait(matter, '成功', '签约已提交，达人中心将显示考核认证完成。');
        },
        pressed,
      );
    });

  return { agreedVersion, setAgreedVersion, signature, setSignature, busy, submit };
}

export type Contract = ReturnType<typeof useContract>;
