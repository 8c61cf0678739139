/*
 * Connects the profile form and the avatar buttons with the server. The loaded profile provides
 * the stored values that the form starts from, and both ways of saving go through `saveProfile`.
 * What happens next depends on `needsAudit`: changes in force at once are copied into the screen's
 * data and the store, while changes awaiting approval lead to a reload instead. Avatar uploads are
 * tracked by the same form, whose `uploads.busy` tells the screen that one is running.
 */
import { apiService } from '../../../api/ApiService';
import { useIsUnmounted } from '../../../hooks/useIsUnmounted';
import { useRecordForm } from '../../../hooks/useRecordForm';
import { useScreenData } from '../../../hooks/useScreenData';
import { showAlert, showAlertAndWait } from '../../../platform/alerts/dialogs';
import { getUserErrorMessage } from '../../../platform/getUserErrorMessage';
import { log } from '../../../platform/log';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { refreshUserProfile } from '../../../services/session/userProfile';
import { toLocalFile } from '../../../services/uploads/localUploadFile';
import { pickPhotos } from '../../../services/uploads/pickAndUpload';
import { uploadAvatarToCos } from '../../../services/uploads/uploadAvatarToCos';
import { store } from '../../../store/store';
import { updateUserProfile } from '../../../store/user';
import { saveProfile, type ProfileFields } from './saveProfile';

const CROP_OPTIONS = {
  cropping: true,
  cropTitle: '裁剪头像',
  compressImageMaxWidth: 400,
  compressImageMaxHeight: 400,
};

const AVATAR_MESSAGES = {
  album: { done: '头像更新成功', failed: '更换头像失败，请稍后重试' },
  camera: { done: '头像已更新', failed: '拍照更换头像失败，请稍后重试' },
};

/** Form for the user's profile. A new avatar is uploaded and saved at once, the other fields only with 保存 (save). */
export function useEditProfile() {
  const { goBack } = useAppNavigation();
  const isUnmounted = useIsUnmounted();
  const profile = useScreenData(refreshUserProfile, { whenEmpty: 'failed' });
  // Missing fields become '', which is also how `saveProfile` treats them when it compares.
  const { nickname = '', avatar = '', gender = '', birthday = '', bio = '' } = profile.data ?? {};
  const stored: ProfileFields = { nickname, avatar, gender, birthday, bio };
  const form = useRecordForm({ kind: 'profile', recordId: 'own' }, stored, { refusalTitle: '保存失败' });
  const { uploads } = form;

  /** Shows saved fields at once, here and on other screens. Only for changes that need no review. */
  const applyChanges = (fields: Partial<ProfileFields>) => {
    profile.setData((held) => ({ ...held, ...fields }));
    store.dispatch(updateUserProfile(fields));
  };

  const handleSave = () =>
    form.send(
      async (fields, showResult, origin) => {
        const { outcome, needsAudit, message, requiresLogin } = await saveProfile(fields);
        // For a finished save, `data` carries `needsAudit` to the second callback, which picks the
        // alert and the next step by it.
        return showResult(
          outcome === 'done'
            ? { outcome, data: needsAudit, message }
            : { outcome, message: message || '请稍后重试', requiresLogin },
          { ...origin, actionName: '个人资料' },
        );
      },
      async ({ data: needsAudit, message }, fields, origin) => {
        if (needsAudit) {
          // Mark the form as saved now. If the user closes the app during the alert, the form must not restore the sent
          // changes.
          form.markSaved();
          await showAlertAndWait(origin, '提示', message || '资料已提交审核，昵称和头像将在审核通过后生效', [
            { text: '确定' },
          ]);
          // Fetches what the server now holds, since the sent values mustn't be shown as
          // published.
          return void (await profile.reload());
        }
        applyChanges(fields);
        await showAlertAndWait(origin, '提示', '个人资料保存成功', [{ text: '确定' }]);
        // The alert was awaited, so the screen may be gone by now; going back then would close a
        // screen the user has since moved to.
        if (!isUnmounted.current) goBack();
      },
    );

  // Runs pick, credentials, upload and save in this order: the upload needs the credentials, and
  // the address to save comes with them in `fileUrl`. An exception in one step skips the later
  // ones and ends in the alert of the catch block, so an upload that throws leaves the saved
  // avatar as it was.
  const changeAvatar = (from: keyof typeof AVATAR_MESSAGES) =>
    uploads.trackUpload('avatar', async (origin) => {
      const avatarOrigin = { ...origin, actionName: '头像' };
      const { done, failed } = AVATAR_MESSAGES[from];
      try {
        const [photo] = await pickPhotos({ ...CROP_OPTIONS, from });
        // No photo, no alert: the run just ends.
        if (!photo) return;
        const credentials = await apiService.getAvatarUploadCredentials();
        if (!credentials.success || !credentials.data) {
          return showAlert(avatarOrigin, '错误', credentials.message || '获取上传凭证失败，请稍后重试');
        }
        await uploadAvatarToCos(toLocalFile(photo), credentials.data);
        const avatarField = { avatar: credentials.data.fileUrl };
        const { outcome, needsAudit, message } = await saveProfile(avatarField);
        if (outcome !== 'done') return showAlert(avatarOrigin, '提示', message || '头像地址保存失败，请稍后重试');
        // Copying the new address into the store now would show an unapproved avatar on other
        // screens.
        if (needsAudit) await profile.reload();
        else applyChanges(avatarField);
        showAlert(avatarOrigin, '提示', needsAudit ? message || '头像已提交审核，将在审核通过后生效' : done);
      } catch (error) {
        log.warn(`${failed}:`, error);
        showAlert(avatarOrigin, '错误', getUserErrorMessage(error, failed));
      }
    });

  return {
    profile,
    form,
    changingAvatar: uploads.busy,
    handleSave: () => void handleSave(),
    handleChangeAvatar: () => void changeAvatar('album'),
    handleTakePhotoAvatar: () => void changeAvatar('camera'),
  };
}
