import { useEffect, useRef, useState } from 'react';

import { NO_RECORD } from '../../api/account/realName';
import { apiService } from '../../api/ApiService';
import { orNone } from '../../api/core/ApiResult';
import { readNumber } from '../../api/core/fields';
import { useForm } from '../../hooks/useForm';
import { showAlert } from '../../platform/alerts/alert';
import { tell, tellAndWait } from '../../platform/alerts/ask';
import { press, type Matter } from '../../platform/alerts/matter';
import { errorWords } from '../../platform/errorWords';
import { log } from '../../platform/log';
import { deleteLocalFile } from '../../platform/storage/localFiles';
import { asRegistered } from '../../services/formats/registeredName';
import { settle } from '../../services/settle/settle';
import { tellUndone } from '../../services/settle/tellUndone';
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
  const form = useForm<RealNameAuthForm>({ kind: 'identity', of: 'own' }, EMPTY_FORM, { unkept: PHOTOGRAPHS });
  const { values, change, restart, submit, filling } = form;
  /** For which filling of the form a side is being read. */
  const [reading, setReading] = useState<Partial<Record<Side, number>>>({});
  /** Counts the photographs of each side: what an earlier one says no longer counts. */
  const picks = useRef({ front: 0, back: 0 });
  /** Whoever gives up what is filled in gives up what is still being read, too. */
  const present = useRef<number>(undefined);
  useEffect(() => {
    present.current = filling;
    return () => void (present.current = undefined);
  }, [filling]);
  useUntilLeft(values.idCardFront);
  useUntilLeft(values.idCardBack);
  useUntilLeft(values.selfie);

  const handleImageSelected = async (side: Side, path: string) => {
    const photograph = { ...press(), called: FIELDS[side].called };
    const pick = (picks.current[side] += 1);
    const isLatest = () => pick === picks.current[side] && present.current === filling;
    const { path: pathField, url: urlField, order } = FIELDS[side];
    change({ [pathField]: path, [urlField]: undefined, [order]: undefined });
    setReading((old) => ({ ...old, [side]: filling }));
    try {
      const url = await uploadIdImage(side, path);
      if (!isLatest()) return;
      change({ [urlField]: url });
      const { success, data } = await apiService.verifyIdCardOcr(url, side);
      const isRead = success && readNumber(data?.error_code) === 0;
      if (isLatest() && isRead && data?.result) change(recognized(side, data.result));
    } catch (error) {
      if (isLatest()) tell(photograph, '提示', errorWords(error, '上传或识别失败，请重试'));
    } finally {
      if (isLatest()) setReading((old) => ({ ...old, [side]: undefined }));
    }
  };

  const removeImage = (side: Side) => {
    picks.current[side] += 1;
    setReading((old) => ({ ...old, [side]: undefined }));
    change(withoutSide[side]);
  };

  const send = async (selfie: string, pressed: Matter) =>
    settle(
      {
        kind: 'real name',
        content: applicationOf(values),
        along: { selfieUrl: await uploadIdImage('selfie', selfie) },
        called: '实名认证',
        where: '实名认证',
        next: 'version',
        trace: async () => {
          const { data, ...answer } = orNone(await apiService.getRealnameAuthStatus(), NO_RECORD);
          const { status, authTime, rejectReason } = data ?? {};
          return { ...answer, data: [status, authTime, rejectReason], isRefused: status === 'failed' };
        },
        send: ({ content, along }) => apiService.submitRealnameAuth({ ...content, ...along }),
        failed: '提交失败，请稍后重试',
      },
      async (settled, matter) => {
        if (tellUndone(settled, matter)) return false;
        restart();
        onSubmitted();
        // After a lost answer only the platform's record tells the verdict.
        const record = settled.data ? undefined : (await apiService.getRealnameAuthStatus()).data;
        const { status } = settled.data ?? record ?? {};
        const words = settled.message || record?.rejectReason;
        if (status === 'approved' || status === 'success')
          await tellAndWait(matter, '认证成功', '您的实名认证已通过', [{ text: '确定' }]);
        else if (status === 'pending')
          await tellAndWait(matter, '审核中', words || '您的实名认证正在审核中，请耐心等待', [{ text: '确定' }]);
        else await tellAndWait(matter, '认证未通过', words || '人脸核验未通过，请重试', [{ text: '确定' }]);
        return true;
      },
      pressed,
    );

  const handleSubmitManualAuth = (agreed: boolean) =>
    submit(async (filled, pressed) => {
      const mistake = agreed ? findMistake(filled) : '请先阅读并同意《用户实名认证协议》';
      if (!mistake && filled.selfie) {
        return send(filled.selfie, pressed).catch((error: unknown) => {
          tell({ ...pressed, called: '实名认证' }, '提示', errorWords(error, '提交失败，请稍后重试'));
          return false;
        });
      }
      showAlert('提示', mistake ?? '');
      return false;
    });

  const isReading = (side: Side) => reading[side] === filling;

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
