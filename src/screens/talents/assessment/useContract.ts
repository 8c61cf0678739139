import { useState } from 'react';

import { apiService } from '../../../api/ApiService';
import { readText } from '../../../api/core/fields';
import { hasHtmlContent } from '../../../components/richText/htmlToText';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useScreenData } from '../../../hooks/useScreenData';
import { presentAlert } from '../../../platform/alerts/alert';
import { showAlertAndWait } from '../../../platform/alerts/dialogs';
import { showReasonIfNotDone } from '../../../services/exactlyOnce/showReasonIfNotDone';
import { agreementHtmlForRender } from './agreementHtml';
import { sendAssessmentStep } from './assessmentProgress';

/**
 * Loads the agreement. The screen calls this when it opens, before it knows whether the user is certified. Certified
 * talents see only the agreement, so they would otherwise wait for two requests in a row.
 */
export const useAgreementData = () =>
  useScreenData(() => apiService.getTalentAssessmentAgreement(), {
    sharedKey: 'assessment agreement',
    whenEmpty: 'failed',
  });

/**
 * Loads the agreement, and returns it as HTML. `hasText` is false if there is nothing to read, and so nothing to sign.
 */
export function useAgreementHtml() {
  const agreement = useAgreementData();
  const html = agreementHtmlForRender(agreement.data?.content);
  return { ...agreement, html, hasText: hasHtmlContent(html), version: readText(agreement.data?.version) || 'v1' };
}

/** Holds the agreement that the user has accepted and the signature. They stay when the user switches tabs. */
export function useContractSigning(onSigned: () => void) {
  const [agreedVersion, setAgreedVersion] = useState<string>();
  const [signature, setSignature] = useState<string>();
  const { busy, run } = useOneAtATime();

  /** Pass the agreement's `reload` as `onFailed`, because the server may have a newer version. */
  const submit = (version: string, onFailed: () => void) =>
    run(async (origin) => {
      if (agreedVersion !== version) return presentAlert('提示', '请先阅读协议并勾选「我已阅读并同意上述协议」');
      if (!signature) return presentAlert('提示', '请在手写板中签名并点「确认签名」');
      const contract = { agreement_version: version, signature_image: signature };
      return sendAssessmentStep(
        'contractSigned',
        {
          target: 'contract',
          content: contract,
          send: ({ content }) => apiService.postTalentAssessmentContractSign(content),
          failureMessage: '签约失败',
        },
        async (result, origin) => {
          if (showReasonIfNotDone(result, origin)) return onFailed();
          setSignature(undefined);
          onSigned();
          await showAlertAndWait(origin, '成功', '签约已提交，达人中心将显示考核认证完成。');
        },
        origin,
      );
    });

  return { agreedVersion, setAgreedVersion, signature, setSignature, busy, submit };
}

export type ContractSigning = ReturnType<typeof useContractSigning>;
