import { apiService } from '../../../api/ApiService';
import { useIsUnmounted } from '../../../hooks/useIsUnmounted';
import { useRecordForm } from '../../../hooks/useRecordForm';
import { useScreenData } from '../../../hooks/useScreenData';
import { showAlert, showAlertAndWait } from '../../../platform/alerts/dialogs';
import { errorMessageOf } from '../../../platform/errorMessageOf';
import { log } from '../../../platform/log';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { refreshUserProfile } from '../../../services/session/userProfile';
import { toLocalFile } from '../../../services/uploads/localUploadFile';
import { pickPhotos } from '../../../services/uploads/pickAndUpload';
import { uploadAvatarToCos } from '../../../services/uploads/uploadAvatarToCos';
import { store } from '../../../store/store';
import { updateUserProfile } from '../../../store/user';
import { saveProfile, type ProfileFields } from './saveProfile';

const AVATAR = {
  cropping: true,
  cropTitle: '裁剪头像',
  compressImageMaxWidth: 400,
  compressImageMaxHeight: 400,
};

const SOURCES = {
  album: { done: '头像更新成功', failed: '更换头像失败，请稍后重试' },
  camera: { done: '头像已更新', failed: '拍照更换头像失败，请稍后重试' },
};

/** The profile with what was typed over it. A new picture is sent at once, the rest with "保存", one after the other. */
export function useEditProfile() {
  const { goBack } = useAppNavigation();
  const isUnmounted = useIsUnmounted();
  const profile = useScreenData(refreshUserProfile, { whenEmpty: 'failed' });
  const { nickname = '', avatar = '', gender = '', birthday = '', bio = '' } = profile.data ?? {};
  const stored: ProfileFields = { nickname, avatar, gender, birthday, bio };
  const form = useRecordForm({ kind: 'profile', recordId: 'own' }, stored, { refusalTitle: '保存失败' });
  const { uploads } = form;

  /** What others may see at once. */
  const keep = (fields: Partial<ProfileFields>) => {
    profile.setData((held) => ({ ...held, ...fields }));
    store.dispatch(updateUserProfile(fields));
  };

  const handleSave = () =>
    form.send(
      async (fields, showResult, origin) => {
        const { outcome, needsAudit, message, requiresLogin } = await saveProfile(fields);
        return showResult(
          outcome === 'done'
            ? { outcome, data: needsAudit, message }
            : { outcome, message: message || '请稍后重试', requiresLogin },
          { ...origin, actionName: '个人资料' },
        );
      },
      async ({ data: needsAudit, message }, fields, origin) => {
        if (needsAudit) {
          // Whoever closes the app before they have read so finds the name in force.
          form.markSaved();
          await showAlertAndWait(origin, '提示', message || '资料已提交审核，昵称和头像将在审核通过后生效', [
            { text: '确定' },
          ]);
          return void (await profile.reload());
        }
        keep(fields);
        await showAlertAndWait(origin, '提示', '个人资料保存成功', [{ text: '确定' }]);
        if (!isUnmounted.current) goBack();
      },
    );

  const changeAvatar = (from: keyof typeof SOURCES) =>
    uploads.trackUpload('avatar', async (origin) => {
      const avatar = { ...origin, actionName: '头像' };
      const { done, failed } = SOURCES[from];
      try {
        const [photo] = await pickPhotos({ ...AVATAR, from });
        if (!photo) return;
        const place = await apiService.getAvatarUploadCredentials();
        if (!place.success || !place.data) {
          return showAlert(avatar, '错误', place.message || '获取上传凭证失败，请稍后重试');
        }
        await uploadAvatarToCos(toLocalFile(photo), place.data);
        const stored = { avatar: place.data.fileUrl };
        const { outcome, needsAudit, message } = await saveProfile(stored);
        if (outcome !== 'done') return showAlert(avatar, '提示', message || '头像地址保存失败，请稍后重试');
        if (needsAudit) await profile.reload();
        else keep(stored);
        showAlert(avatar, '提示', needsAudit ? message || '头像已提交审核，将在审核通过后生效' : done);
      } catch (error) {
        log.warn(`${failed}:`, error);
        showAlert(avatar, '错误', errorMessageOf(error, failed));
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
