import { useEffect, useRef, useState } from 'react';

import { NO_RECORD } from '../../api/account/realName';
import { apiService } from '../../api/ApiService';
import { defaultIfNotFound } from '../../api/core/ApiResult';
import { readNumber } from '../../api/core/fields';
import { useForm } from '../../hooks/useForm';
import { presentAlert } from '../../platform/alerts/alert';
import { createDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert, showAlertAndWait } from '../../platform/alerts/dialogs';
import { errorMessageOf } from '../../platform/errorMessageOf';
import { log } from '../../platform/log';
import { deleteLocalFile } from '../../platform/storage/localFiles';
import { sendExactlyOnce } from '../../services/exactlyOnce/sendExactlyOnce';
import { showUnlessDone } from '../../services/exactlyOnce/showUnlessDone';
import { asRegistered } from '../../services/formats/registeredName';
import { toLocalFile } from '../../services/uploads/localUploadFile';
import { uploadAvatarToCos } from '../../services/uploads/uploadAvatarToCos';
import { EMPTY_FORM, findMistake, recognized, withoutSide, type RealNameAuthForm, type Side } from './identityForm';

const FIELDS = {
  front: { called: '身份证正面', path: 'idCardFront', url: 'idCardFrontUrl', order: 'idCardFrontOrderId' },
  back: { called: '身份证反面', path: 'idCardBack', url: 'idCardBackUrl', order: 'idCardBackOrderId' },
} as const;

async function uploadIdImage(side: Side | 'selfie', path: string): Promise<string> {
  const { success, message, data } = await apiService.getRealnameIdUploadCredentials(side);
  if (!success || !data) throw new Error(message || '获取上传凭证失败');
  lastUpload = uploadAvatarToCos(toLocalFile({ path }), data);
  await lastUpload;
  return data.fileUrl;
}

let lastUpload: Promise<unknown> = Promise.resolve();

/** A photograph that proves who somebody is stays on the phone no longer than it is shown, or on its way. */
function useUntilLeft(photo?: string): void {
  useEffect(
    () => () => {
      if (!photo) return;
      const remove = () => deleteLocalFile(photo).catch((error: unknown) => log.warn('删除证件照片失败:', error));
      void lastUpload.then(remove, remove);
    },
    [photo],
  );
}

/** These leave the phone with the page. */
const PHOTOGRAPHS = ['idCardFront', 'idCardFrontUrl', 'idCardBack', 'idCardBackUrl', 'selfie'] as const;

/** The application with its photographs. It lives as long as the screen, and is kept nowhere else. */
export function useIdentityForm(onSubmitted: () => void) {
  const form = useForm<RealNameAuthForm>({ kind: 'identity', recordId: 'own' }, EMPTY_FORM, {
    unstoredFields: PHOTOGRAPHS,
  });
  const { values, change, reset, submit, resetCount } = form;
  /** For which filling of the form a side is being read. */
  const [reading, setReading] = useState<Partial<Record<Side, number>>>({});
  /** Counts the photographs of each side: what an earlier one says no longer counts. */
  const picks = useRef({ front: 0, back: 0 });
  /** Whoever gives up what is filled in gives up what is still being read, too. */
  const present = useRef<number>(undefined);
  useEffect(() => {
    present.current = resetCount;
    return () => void (present.current = undefined);
  }, [resetCount]);
  useUntilLeft(values.idCardFront);
  useUntilLeft(values.idCardBack);
  useUntilLeft(values.selfie);

  const handleImageSelected = async (side: Side, path: string) => {
    const photograph = { ...createDialogOrigin(), actionName: FIELDS[side].called };
    const pick = (picks.current[side] += 1);
    const isLatest = () => pick === picks.current[side] && present.current === resetCount;
    const { path: pathField, url: urlField, order } = FIELDS[side];
    change({ [pathField]: path, [urlField]: undefined, [order]: undefined });
    setReading((old) => ({ ...old, [side]: resetCount }));
    try {
      const url = await uploadIdImage(side, path);
      if (!isLatest()) return;
      change({ [urlField]: url });
      const { success, data } = await apiService.verifyIdCardOcr(url, side);
      const isRead = success && readNumber(data?.error_code) === 0;
      if (isLatest() && isRead && data?.result) change(recognized(side, data.result));
    } catch (error) {
      if (isLatest()) showAlert(photograph, '提示', errorMessageOf(error, '上传或识别失败，请重试'));
    } finally {
      if (isLatest()) setReading((old) => ({ ...old, [side]: undefined }));
    }
  };

  const removeImage = (side: Side) => {
    picks.current[side] += 1;
    setReading((old) => ({ ...old, [side]: undefined }));
    change(withoutSide[side]);
  };

  const send = async (selfie: string, origin: DialogOrigin) =>
    sendExactlyOnce(
      {
        kind: 'real name',
        content: applicationOf(values),
        unsavedData: { selfieUrl: await uploadIdImage('selfie', selfie) },
        called: '实名认证',
        whereToCheck: '实名认证',
        followUp: 'version',
        loadServerState: async () => {
          const { data, ...answer } = defaultIfNotFound(await apiService.getRealnameAuthStatus(), NO_RECORD);
          const { status, authTime, rejectReason } = data ?? {};
          return { ...answer, data: [status, authTime, rejectReason], isRefused: status === 'failed' };
        },
        send: ({ content, unsavedData }) => apiService.submitRealnameAuth({ ...content, ...unsavedData }),
        failureMessage: '提交失败，请稍后重试',
      },
      async (result, origin) => {
        if (showUnlessDone(result, origin)) return false;
        reset();
        onSubmitted();
        // After a lost answer only the platform's record tells the verdict.
        const record = result.data ? undefined : (await apiService.getRealnameAuthStatus()).data;
        const { status } = result.data ?? record ?? {};
        const words = result.message || record?.rejectReason;
        if (status === 'approved' || status === 'success')
          await showAlertAndWait(origin, '认证成功', '您的实名认证已通过', [{ text: '确定' }]);
        else if (status === 'pending')
          await showAlertAndWait(origin, '审核中', words || '您的实名认证正在审核中，请耐心等待', [{ text: '确定' }]);
        else await showAlertAndWait(origin, '认证未通过', words || '人脸核验未通过，请重试', [{ text: '确定' }]);
        return true;
      },
      origin,
    );

  const handleSubmitManualAuth = (agreed: boolean) =>
    submit(async (filled, origin) => {
      const mistake = agreed ? findMistake(filled) : '请先阅读并同意《用户实名认证协议》';
      if (!mistake && filled.selfie) {
        return send(filled.selfie, origin).catch((error: unknown) => {
          showAlert({ ...origin, actionName: '实名认证' }, '提示', errorMessageOf(error, '提交失败，请稍后重试'));
          return false;
        });
      }
      presentAlert('提示', mistake ?? '');
      return false;
    });

  const isReading = (side: Side) => reading[side] === resetCount;

  return { form, isReading, handleImageSelected, removeImage, handleSubmitManualAuth };
}

export type IdentityForm = ReturnType<typeof useIdentityForm>;

const applicationOf = (form: RealNameAuthForm) => ({
  realName: asRegistered(form.realName),
  idCard: form.idCard.trim(),
  idCardFrontUrl: form.idCardFrontUrl ?? '',
  idCardBackUrl: form.idCardBackUrl ?? '',
  sex: form.sex || undefined,
  nation: form.nation || undefined,
  born: form.born || undefined,
  address: form.address || undefined,
  idCardFrontOrderId: form.idCardFrontOrderId,
  idCardIssueDate: form.idCardIssueDate || undefined,
  idCardIssueDepartment: form.idCardIssueDepartment || undefined,
  idCardExpireDate: form.idCardExpireDate || undefined,
  idCardBackOrderId: form.idCardBackOrderId,
});
