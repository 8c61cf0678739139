/*
 * Collects a reason, screenshots and a text, and sends them as a report about one user. `useForm`
 * holds the values and tracks uploads and submission, so pictures are uploaded as soon as they are
 * picked and the report itself carries only their addresses. Sending goes through
 * `sendExactlyOnce`, which gets a way to ask the server whether the report has already arrived.
 * The sheet closes only after a result that counts as done; otherwise it stays open with the
 * values in place.
 */
import { StyleSheet, View } from 'react-native';

import type { UserReport } from '../../../api/account/friends';
import { apiService } from '../../../api/ApiService';
import { optionalText, readFlag } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Button } from '../../../components/controls/Button';
import { Chip } from '../../../components/controls/Chip';
import { TextField } from '../../../components/controls/TextField';
import { UploadTile } from '../../../components/controls/UploadTile';
import { CancelButton } from '../../../components/layers/CloseButtons';
import { Sheet } from '../../../components/layers/Sheet';
import { useRunUnlessClosed } from '../../../components/layers/useRunUnlessClosed';
import { space } from '../../../components/tokens';
import { useForm } from '../../../hooks/useForm';
import { showAlert, showAlertAndWait } from '../../../platform/alerts/dialogs';
import { getUserErrorMessage } from '../../../platform/getUserErrorMessage';
import { sendExactlyOnce } from '../../../services/exactlyOnce/sendExactlyOnce';
import { showReasonIfNotDone } from '../../../services/exactlyOnce/showReasonIfNotDone';
import { pickAndUploadMultipleImages } from '../../../services/uploads/pickAndUpload';

/**
 * The chips appear in this order. The first entry of each pair is sent to the server and the
 * second is shown to the user.
 */
const REASONS: [type: UserReport['reportType'], label: string][] = [
  ['harassment', '骚扰'],
  ['spam', '垃圾信息'],
  ['fraud', '欺诈'],
  ['inappropriate_content', '不当内容'],
  ['other', '其他'],
];

/**
 * The hint above the pictures repeats this number in its text, so change both together.
 */
const MAX_IMAGES = 6;
/**
 * The hint above the text field repeats this number too.
 */
const MAX_TEXT_LENGTH = 500;

/**
 * A reason is selected from the start, and tapping a chip can only replace it, so a report always
 * has a type even though the user may not touch the chips.
 */
const EMPTY = { reportType: 'other' as UserReport['reportType'], text: '', pictures: [] as string[] };

interface Props {
  userId: string;
  nickname: string;
  onClose: () => void;
}

/** Form to report a user. The text is kept until the server has received the report. */
export function ReportSheet({ userId, nickname, onClose }: Props) {
  // The form is tied to the reported user's ID, so what was written about one user doesn't show up
  // in a report about another.
  const { values, change, field, busy, uploads, submit } = useForm({ kind: 'report', recordId: userId }, EMPTY);
  const { pictures } = values;

  const addPictures = () =>
    uploads.trackUpload('pictures', async (origin) => {
      const uploadOrigin = { ...origin, actionName: '举报截图' };
      try {
        // Only the free places are offered: with 4 pictures present, the user can pick 2 more.
        const maxCount = MAX_IMAGES - pictures.length;
        // Evidence is often a long screenshot of a chat. A lower limit would make its text unreadable.
        const options = { scope: 'report', maxCount, compressImageMaxHeight: 8000 } as const;
        const added = await pickAndUploadMultipleImages(options, uploadOrigin);
        // Builds on the list as it is now, not as it was when the upload began, because pictures
        // can be removed in the meantime. The cut keeps the limit in any case: 5 present and 2
        // added give 6.
        change((old) => ({ pictures: [...old.pictures, ...added].slice(0, MAX_IMAGES) }));
      } catch (error) {
        // The error ends here, so a failed upload leaves the pictures that were already added
        // untouched.
        showAlert(uploadOrigin, '上传失败', getUserErrorMessage(error, '截图上传失败，请重试'));
      }
    });

  // Used in two steps: `beginClose` is called when sending starts, and the function it returns is
  // called once the report is done. This ties the closing to the sheet that was open at the start.
  const beginClose = useRunUnlessClosed(true, onClose);
  const send = () =>
    submit(async ({ reportType, text, pictures }, origin) => {
      const close = beginClose();
      // Without pictures the field is left undefined instead of being an empty list.
      const report: UserReport = {
        reportedUserId: userId,
        reportType,
        reportContent: optionalText(text),
        reportImageUrls: pictures.length > 0 ? pictures : undefined,
      };
      return sendExactlyOnce(
        {
          kind: 'report',
          target: userId,
          content: report,
          actionName: '投诉',
          whereToCheck: '投诉',
          // A user can be reported once a day. If the server allows no further report, this one has arrived.
          loadServerState: async ({ target }) => {
            // Asks the same question as the settings screen does before it opens this sheet, but
            // reads the answer the other way round: there a refusal blocks the report, here it
            // proves that one exists.
            const response = await apiService.checkCanReportUser(target);
            // Null stands for "no report found". If `canReport` is true the data becomes null, and
            // if it is false it becomes "reported". The other fields of the response are kept, so
            // a failed check can still be recognized as one.
            return { ...response, data: readFlag(response.data?.canReport) ? null : 'reported' };
          },
          send: ({ content }) => apiService.reportUser(content),
          failureMessage: '举报提交失败，请稍后重试',
        },
        async (result, origin) => {
          // When the reason has been shown, returning false before `close()` leaves the sheet open
          // for another attempt.
          if (showReasonIfNotDone(result, origin)) return false;
          // Closes before the alert is shown, so the user reads the confirmation without the
          // sheet, and the form is reported as finished only once they have dismissed it.
          close();
          await showAlertAndWait(origin, '提示', result.message || '举报已提交，我们会尽快处理。');
          return true;
        },
        origin,
      );
    });

  // Submitting is disabled during an upload, since the report would otherwise go out without the
  // pictures still on their way. The tile for adding pictures disappears at the limit, so
  // `addPictures` starts with at least one free place.
  return (
    <Sheet
      visible
      title={`投诉「${nickname}」`}
      onClose={onClose}
      footer={
        <View style={styles.buttons}>
          <CancelButton style={styles.cancel} />
          <Button
            label="提交举报"
            busy={busy}
            disabled={uploads.busy}
            style={styles.submit}
            onPress={() => void send()}
          />
        </View>
      }
    >
      <AppText kind="small" color="textSoft">
        请选择举报类型（必选）
      </AppText>
      <View style={styles.wrap}>
        {REASONS.map(([type, label]) => (
          <Chip
            key={type}
            onCard
            label={label}
            selected={type === values.reportType}
            onPress={() => change({ reportType: type })}
          />
        ))}
      </View>
      <AppText kind="small" color="textSoft" style={styles.next}>
        举报截图（选填，最多 6 张）
      </AppText>
      <View style={styles.pictures}>
        {pictures.map((uri) => (
          <UploadTile
            key={uri}
            label="截图"
            uri={uri}
            style={styles.picture}
            onPress={() => {}}
            onRemove={() => change({ pictures: pictures.filter((each) => each !== uri) })}
          />
        ))}
        {pictures.length < MAX_IMAGES && (
          <UploadTile
            label="添加"
            percent={uploads.busy ? 0 : undefined}
            style={styles.picture}
            onPress={() => void addPictures()}
          />
        )}
      </View>
      <AppText kind="small" color="textSoft" style={styles.next}>
        补充说明（选填，最多 500 字）
      </AppText>
      <TextField
        multiline
        placeholder="请简要描述举报原因或补充证据说明"
        maxLength={MAX_TEXT_LENGTH}
        disabled={busy}
        {...field('text')}
      />
    </Sheet>
  );
}

/**
 * The submit button takes two thirds of the width that the two buttons share, and cancel takes one
 * third.
 */
const styles = StyleSheet.create({
  wrap: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  next: { marginTop: space.s },
  pictures: { flexDirection: 'row', flexWrap: 'wrap', gap: space.l },
  picture: { width: 64, height: 64 },
  buttons: { flexDirection: 'row', gap: space.s },
  cancel: { flex: 1 },
  submit: { flex: 2 },
});
