import { useState } from 'react';

import { apiService } from '../../../api/ApiService';
import { readText } from '../../../api/core/fields';
import { hasContent } from '../../../components/richText/htmlToText';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useScreenData } from '../../../hooks/useScreenData';
import { presentAlert } from '../../../platform/alerts/alert';
import { showAlertAndWait } from '../../../platform/alerts/dialogs';
import { showUnlessDone } from '../../../services/exactlyOnce/showUnlessDone';
import { agreementHtmlForRender } from './agreementHtml';
import { takeStep } from './standing';

/** The page asks for it as it opens, before anybody knows whether it is to be read first. */
export const useAgreementText = () =>
  useScreenData(() => apiService.getTalentAssessmentAgreement(), {
    sharedKey: 'assessment agreement',
    whenEmpty: 'failed',
  });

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
    run(async (origin) => {
      if (agreedVersion !== version) return presentAlert('提示', '请先阅读协议并勾选「我已阅读并同意上述协议」');
      if (!signature) return presentAlert('提示', '请在手写板中签名并点「确认签名」');
      const contract = { agreement_version: version, signature_image: signature };
      return takeStep(
        'contractSigned',
        {
          of: 'contract',
          content: contract,
          send: ({ content }) => apiService.postTalentAssessmentContractSign(content),
          failureMessage: '签约失败',
        },
        async (result, origin) => {
          if (showUnlessDone(result, origin)) return onRefused();
          setSignature(undefined);
          onSigned();
          await showAlertAndWait(origin, '成功', '签约已提交，达人中心将显示考核认证完成。');
        },
        origin,
      );
    });

  return { agreedVersion, setAgreedVersion, signature, setSignature, busy, submit };
}

export type Contract = ReturnType<typeof useContract>;
