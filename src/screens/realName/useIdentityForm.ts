/*
 * Holds the state of the real-name form and carries it from chosen photos to a submitted
 * application. A card photo is uploaded first, then its URL is sent for text recognition, and the
 * recognized fields are written into the form. Submitting checks the form, uploads the selfie and
 * sends everything through `sendExactlyOnce`. Because uploads and recognition can outlast a photo,
 * a reset or the screen itself, every late result is compared with the pick count and reset count
 * before it touches the form.
 */
import { useEffect, useRef, useState } from 'react';

import { NO_REALNAME_AUTH } from '../../api/account/realName';
import { apiService } from '../../api/ApiService';
import { defaultIfNotFound } from '../../api/core/ApiResult';
import { readNumber } from '../../api/core/fields';
import { useForm } from '../../hooks/useForm';
import { presentAlert } from '../../platform/alerts/alert';
import { createDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert, showAlertAndWait } from '../../platform/alerts/dialogs';
import { getUserErrorMessage } from '../../platform/getUserErrorMessage';
import { log } from '../../platform/log';
import { deleteLocalFile } from '../../platform/storage/localFiles';
import { sendExactlyOnce } from '../../services/exactlyOnce/sendExactlyOnce';
import { showReasonIfNotDone } from '../../services/exactlyOnce/showReasonIfNotDone';
import { normalizeLegalName } from '../../services/formats/normalizeLegalName';
import { toLocalFile } from '../../services/uploads/localUploadFile';
import { uploadAvatarToCos } from '../../services/uploads/uploadAvatarToCos';
import {
  EMPTY_FORM,
  EMPTY_SIDE_FIELDS,
  findFormError,
  getRecognizedFields,
  type IdCardSide,
  type RealNameAuthForm,
} from './identityForm';

/**
 * Maps a side to its form fields, so that one handler serves both. For 'front',
 * `handleImageSelected` writes `idCardFront`, `idCardFrontUrl` and `idCardFrontOrderId`.
 */
const SIDE_FIELDS = {
  front: { actionName: '身份证正面', path: 'idCardFront', url: 'idCardFrontUrl', order: 'idCardFrontOrderId' },
  back: { actionName: '身份证反面', path: 'idCardBack', url: 'idCardBackUrl', order: 'idCardBackOrderId' },
} as const;

/**
 * Asks for upload credentials, uploads the file and returns the URL that came with the
 * credentials. It throws if there are none, with the server's message if it has one, so callers
 * need a catch.
 */
async function uploadIdImage(side: IdCardSide | 'selfie', path: string): Promise<string> {
  const { success, message, data } = await apiService.getRealnameIdUploadCredentials(side);
  if (!success || !data) throw new Error(message || '获取上传凭证失败');
  lastUpload = uploadAvatarToCos(toLocalFile({ path }), data);
  await lastUpload;
  return data.fileUrl;
}

/**
 * Shared by the whole module, so that the cleanup of a photo can wait for an upload started
 * elsewhere. It starts out resolved, which lets a photo be deleted when nothing was ever uploaded.
 */
let lastUpload: Promise<unknown> = Promise.resolve();

/**
 * Deletes a photo from the phone when it is replaced or the screen closes, but not before its upload has ended. Photos
 * of ID cards must not stay on the phone.
 */
function useDeletePhotoAfterUse(photoPath?: string): void {
  // The effect does nothing but return a cleanup. React runs that with the old path when
  // `photoPath` changes, and with the last one on unmount.
  useEffect(
    () => () => {
      if (!photoPath) return;
      const remove = () => deleteLocalFile(photoPath).catch((error: unknown) => log.warn('删除证件照片失败:', error));
      // `remove` is passed for both outcomes, so a failed upload doesn't keep the photo on the
      // phone.
      void lastUpload.then(remove, remove);
    },
    [photoPath],
  );
}

/** These fields aren't stored with the draft, because the photos are deleted when the screen closes. */
const PHOTO_FIELDS = ['idCardFront', 'idCardFrontUrl', 'idCardBack', 'idCardBackUrl', 'selfie'] as const;

/**
 * Form for the real-name verification. Typed text is stored as a draft, but photos only stay while the screen is open.
 */
export function useIdentityForm(onSubmitted: () => void) {
  const form = useForm<RealNameAuthForm>({ kind: 'identity', recordId: 'own' }, EMPTY_FORM, {
    unstoredFields: PHOTO_FIELDS,
  });
  const { values, change, reset, submit, resetCount } = form;
  /**
   * The sides of the ID card that the server is reading now. Each entry contains the form's `resetCount`, so that it no
   * longer counts after a reset.
   */
  const [recognizingSides, setRecognizingSides] = useState<Partial<Record<IdCardSide, number>>>({});
  /** Counts the photos chosen for each side. The result for an earlier photo is ignored. */
  const pickCounts = useRef({ front: 0, back: 0 });
  /**
   * The form's current `resetCount`, or undefined after the screen has closed. Results for a form that was reset are
   * ignored.
   */
  const currentResetCount = useRef<number>(undefined);
  // On a reset, the cleanup sets undefined and the effect then stores the new count. On unmount
  // only the cleanup runs, so undefined remains and matches no count.
  useEffect(() => {
    currentResetCount.current = resetCount;
    return () => void (currentResetCount.current = undefined);
  }, [resetCount]);
  useDeletePhotoAfterUse(values.idCardFront);
  useDeletePhotoAfterUse(values.idCardBack);
  useDeletePhotoAfterUse(values.selfie);

  // Stores the photo, uploads it and fills in the recognized text. A new photo clears the side's
  // old URL and order ID first, so they can't be submitted with the wrong picture.
  const handleImageSelected = async (side: IdCardSide, path: string) => {
    const origin = { ...createDialogOrigin(), actionName: SIDE_FIELDS[side].actionName };
    const pickNumber = (pickCounts.current[side] += 1);
    // `resetCount` is the value from the render in which the photo was picked. If photo 1 is still
    // loading when photo 2 is picked, the count is 2, so photo 1 no longer passes.
    const isLatest = () => pickNumber === pickCounts.current[side] && currentResetCount.current === resetCount;
    const { path: pathField, url: urlField, order } = SIDE_FIELDS[side];
    change({ [pathField]: path, [urlField]: undefined, [order]: undefined });
    setRecognizingSides((old) => ({ ...old, [side]: resetCount }));
    try {
      const url = await uploadIdImage(side, path);
      // Stops before recognition if the photo was replaced or removed during the upload.
      if (!isLatest()) return;
      change({ [urlField]: url });
      const { success, data } = await apiService.verifyIdCardOcr(url, side);
      // A request can succeed without the card being recognized, so the code inside the data must
      // be 0 as well. Otherwise the photo and its URL stay, and the text fields aren't changed.
      const isRecognized = success && readNumber(data?.error_code) === 0;
      if (isLatest() && isRecognized && data?.result) change(getRecognizedFields(side, data.result));
    } catch (error) {
      if (isLatest()) showAlert(origin, '提示', getUserErrorMessage(error, '上传或识别失败，请重试'));
    } finally {
      // An outdated run must not clear the mark, since it may belong to a newer photo of the same
      // side.
      if (isLatest()) setRecognizingSides((old) => ({ ...old, [side]: undefined }));
    }
  };

  // Raising the count makes a running recognition outdated. That run then no longer clears its own
  // mark, so it is cleared here.
  const removeImage = (side: IdCardSide) => {
    pickCounts.current[side] += 1;
    setRecognizingSides((old) => ({ ...old, [side]: undefined }));
    change(EMPTY_SIDE_FIELDS[side]);
  };

  // The selfie is uploaded while the arguments are being built, so a failed upload rejects before
  // `sendExactlyOnce` is called.
  const sendApplication = async (selfie: string, origin: DialogOrigin) =>
    sendExactlyOnce(
      {
        kind: 'real name',
        content: toApplication(values),
        unsavedData: { selfieUrl: await uploadIdImage('selfie', selfie) },
        actionName: '实名认证',
        whereToCheck: '实名认证',
        followUp: 'version',
        loadServerState: async () => {
          const { data, ...response } = defaultIfNotFound(await apiService.getRealnameAuthStatus(), NO_REALNAME_AUTH);
          const { status, authTime, rejectReason } = data ?? {};
          return { ...response, data: [status, authTime, rejectReason], isRefused: status === 'failed' };
        },
        send: ({ content, unsavedData }) => apiService.submitRealnameAuth({ ...content, ...unsavedData }),
        failureMessage: '提交失败，请稍后重试',
      },
      async (result, origin) => {
        // Returning before `reset` keeps the user's text and photos in the form when the
        // application didn't go through.
        if (showReasonIfNotDone(result, origin)) return false;
        reset();
        onSubmitted();
        // If the response was lost, load the result from the server.
        const record = result.data ? undefined : (await apiService.getRealnameAuthStatus()).data;
        const { status } = result.data ?? record ?? {};
        const text = result.message || record?.rejectReason;
        if (status === 'approved' || status === 'success')
          await showAlertAndWait(origin, '认证成功', '您的实名认证已通过', [{ text: '确定' }]);
        else if (status === 'pending')
          await showAlertAndWait(origin, '审核中', text || '您的实名认证正在审核中，请耐心等待', [{ text: '确定' }]);
        else await showAlertAndWait(origin, '认证未通过', text || '人脸核验未通过，请重试', [{ text: '确定' }]);
        return true;
      },
      origin,
    );

  // Consent is checked before the fields, so its message comes first. Errors thrown while sending
  // end in an alert and false, rather than a rejected promise.
  const handleSubmitManualAuth = (agreed: boolean) =>
    submit(async (filled, origin) => {
      const mistake = agreed ? findFormError(filled) : '请先阅读并同意《用户实名认证协议》';
      if (!mistake && filled.selfie) {
        return sendApplication(filled.selfie, origin).catch((error: unknown) => {
          showAlert({ ...origin, actionName: '实名认证' }, '提示', getUserErrorMessage(error, '提交失败，请稍后重试'));
          return false;
        });
      }
      presentAlert('提示', mistake ?? '');
      return false;
    });

  // Comparing with the current `resetCount` makes a reset end the loading state at once, with no
  // need to clear the entries.
  const isRecognizing = (side: IdCardSide) => recognizingSides[side] === resetCount;

  return { form, isRecognizing, handleImageSelected, removeImage, handleSubmitManualAuth };
}

export type IdentityForm = ReturnType<typeof useIdentityForm>;

/**
 * Optional text that was left empty becomes undefined, while a missing card URL becomes an empty
 * string. The selfie's URL isn't included, because `sendApplication` passes it separately as
 * unsaved data.
 */
const toApplication = (form: RealNameAuthForm) => ({
  realName: normalizeLegalName(form.realName),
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
