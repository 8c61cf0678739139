/*
 * Lets the user compose a post from a video, an optional cover and a text, and then publish it or
 * keep it as a draft. Every input goes through `change` into one `content`, which `posting.post`
 * publishes and `addDraft` stores. `savedContent` is what counts as safely kept: loading a draft,
 * saving one and posting all set it. When the screen closes, the content is compared with it to
 * decide whether to offer a draft. The pickers and the saving of drafts share one `run`, while
 * posting has its own `busy` state.
 */
import { useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { truncateText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { NumberText } from '../../components/base/NumberText';
import { Picture } from '../../components/base/Picture';
import { Touchable } from '../../components/base/Touchable';
import { Button } from '../../components/controls/Button';
import { TextField } from '../../components/controls/TextField';
import { TextLink } from '../../components/controls/TextLink';
import { ProgressBar } from '../../components/figures/ProgressBar';
import { Icon } from '../../components/icons/Icon';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { colors, radius, space } from '../../components/tokens';
import { pickChangedFields, useForm } from '../../hooks/useForm';
import { useLatestResult } from '../../hooks/useLatestResult';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { presentAlert } from '../../platform/alerts/alert';
import { createDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { getUserErrorMessage } from '../../platform/getUserErrorMessage';
import { log } from '../../platform/log';
import { pickMedia } from '../../platform/media/pickMedia';
import { createThumbnail } from '../../platform/media/videoThumbnail';
import { openLocalFile } from '../../platform/storage/localFiles';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useParams } from '../../services/navigation/useParams';
import { useAuth } from '../../services/session/AuthContext';
import { addDraft, loadDraftContent, type VideoContent } from '../../services/videos/drafts';
import { offerToSaveDraft } from './offerToSaveDraft';
import { usePostVideo } from './usePostVideo';

/**
 * This is 52,428,800 bytes. The alert and the hint on the screen spell out "50MB", so they have to
 * change along with it.
 */
const MAX_VIDEO_BYTES = 50 * 1024 * 1024;
const MAX_TEXT_LENGTH = 256;
const COVER_SIZE = { width: 400, height: 700 };

/** These fields aren't stored: the phone soon deletes the files that the picker returns. */
const FILE_FIELDS = ['videoPath', 'coverPath', 'durationSeconds'] as const;
/**
 * The start value of both the form and `savedContent`, so that an untouched new editor doesn't
 * count as changed.
 */
const EMPTY_CONTENT: VideoContent = { text: '', durationSeconds: 0 };

/** Editor for a new video: file, cover and text. The video is published after a review. */
export function PostVideo() {
  const navigation = useAppNavigation();
  const { draftId } = useParams('PostVideo');
  const { lastUserKey } = useAuth();
  /**
   * The content that was last saved or posted. If nothing has changed since, the user can leave without losing
   * anything.
   */
  const savedContent = useRef(EMPTY_CONTENT);
  // Each draft has a form record of its own, while editors without a draft share the record 'new'.
  const {
    values: content,
    change,
    markSaved,
  } = useForm({ kind: 'video', recordId: draftId ?? 'new' }, EMPTY_CONTENT, { unstoredFields: FILE_FIELDS });
  const posting = usePostVideo((posted) => {
    savedContent.current = posted;
    // Mark the post as saved now. If the user closes the app during the success message, the editor must not restore
    // the posted text.
    markSaved();
  });
  const { run } = useOneAtATime();
  const { text, videoPath, coverPath } = content;
  // The frame depends on the path, so another video gets another frame. If none can be made, the
  // result is an empty text instead of an error, and the video can still be posted.
  const { data: thumbnail, isLoading: isThumbnailLoading } = useLatestResult(videoPath || undefined, (path) =>
    createThumbnail(path).catch(() => ''),
  );
  // Blank while a frame is being made, so that the frame of the previous video can't stand for the
  // new one.
  const firstFrame = isThumbnailLoading ? '' : thumbnail;

  useLatestResult(draftId, async (id, isCurrent) => {
    // A failed read is logged and gives undefined, which leaves the editor as it is.
    const draft = await loadDraftContent(id).catch((error: unknown) => void log.warn('读取草稿失败:', error));
    // Reading takes time, so check afterwards that this draft is still the wanted one.
    if (!draft || !isCurrent()) return;
    // Text that is already in the form wins over the text of the draft, which only supplies the
    // other fields. With an empty form, the whole draft is used.
    change((typed) => (typed.text ? { ...draft, text: typed.text } : draft));
    // Compare with the draft as it was stored, not with the merged content. Text that was kept
    // from the form then still counts as unsaved.
    savedContent.current = draft;
  });

  const pickVideo = async (origin: DialogOrigin) => {
    const [video] = await pickMedia({ from: 'album', kind: 'video' });
    // Without a picked video, the previous choice stays.
    if (!video) return;
    // A size that can't be read counts as 0, so the limit only applies to files whose size is
    // known. A file of exactly 50 MB is still accepted.
    const size = await openLocalFile(video.path).then(
      (file) => file.size,
      () => 0,
    );
    if (size > MAX_VIDEO_BYTES) return showAlert(origin, '视频过大', '当前限制 50MB，请选择更短的视频');
    // Whole seconds: 12,600 ms become 13. An unknown duration becomes 0.
    const durationSeconds = Math.round((video.durationMs ?? 0) / 1000);
    // Set both in one change, so that the duration belongs to the video in the form. A cover that
    // was picked earlier stays.
    change({ videoPath: video.path, durationSeconds });
  };
  const pickCover = async () => {
    // The picture is cropped to a ratio of 4:7 and limited to 400 by 700, which keeps the upload
    // small.
    const photos = { crop: COVER_SIZE, maxWidth: COVER_SIZE.width, maxHeight: COVER_SIZE.height, quality: 0.8 };
    const [photo] = await pickMedia({ from: 'album', kind: 'photo', photos });
    if (photo) change({ coverPath: photo.path });
  };
  // Turns a picker into a press handler that goes through `run`. Errors are caught here, so both
  // pickers report them in the same way, and `actionName` becomes part of the origin of their
  // dialogs.
  const createPickHandler =
    (pickFile: (origin: DialogOrigin) => Promise<void>, actionName: string, failed: string) => () =>
      run((dialogOrigin) => {
        const origin = { ...dialogOrigin, actionName };
        return pickFile(origin).catch((error: unknown) =>
          showAlert(origin, '错误', getUserErrorMessage(error, failed)),
        );
      });

  const saveDraft = async () => {
    // Spaces don't count as text, and a cover alone isn't enough for a draft.
    if (!text.trim() && !videoPath) return presentAlert('提示', '请输入文案或选择视频后再保存草稿');
    const origin = { ...createDialogOrigin(), actionName: '视频草稿' };
    try {
      await addDraft(content);
    } catch (error) {
      log.warn('保存草稿失败:', error);
      return showAlert(origin, '保存失败', '请稍后重试');
    }
    // Set this only after the draft has been stored, but before leaving: closing the screen
    // compares the content with it, and would otherwise offer to save the same draft again.
    // `content` is from the time of the tap, so words typed during saving still count as unsaved.
    savedContent.current = content;
    // If the user has moved on to another screen during saving, don't pull them away from it.
    if (navigation.isFocused()) navigation.popTo('MyVideos', { initialTab: 'drafts' });
  };

  // Offer to save a draft after the screen has closed, because a swipe or the browser's back button can't be stopped.
  const offerUnsavedDraft = useEffectEvent(() => {
    const isChanged = Object.keys(pickChangedFields(savedContent.current, content)).length > 0;
    // The same condition as in `saveDraft`: without text or a video, there is nothing worth
    // keeping, even if a cover was picked.
    const wouldBeLost = isChanged && (text.trim() !== '' || videoPath);
    // A running upload continues without this screen, so its content isn't offered as a draft.
    if (wouldBeLost && !posting.busy) offerToSaveDraft(content, lastUserKey, markSaved);
    else markSaved();
  });
  // With an empty dependency list, the cleanup only runs when the screen closes. The effect event
  // then sees the latest content, where a plain closure would still hold that of the first render.
  useEffect(() => () => offerUnsavedDraft(), []);

  // The upload progress is a fraction and its percentage is rounded down: 0.427 shows 42%, and
  // 0.999 shows 99%, so 100% doesn't appear too early.
  return (
    <Screen
      background="card"
      header={
        <ScreenHeader
          transparent
          title="发视频"
          right={
            <View style={styles.actions}>
              <TextLink label="保存草稿" color="textSoft" onPress={() => run(saveDraft)} />
              <Button
                label="发布"
                size="head"
                busy={posting.busy}
                disabled={!videoPath}
                onPress={() => posting.post(content)}
              />
            </View>
          }
        />
      }
    >
      <Touchable
        accessibilityLabel={videoPath ? '重新选择视频' : '选择视频'}
        disabled={posting.busy}
        style={[styles.videoArea, !videoPath && styles.empty]}
        onPress={createPickHandler(pickVideo, '选择视频', '选择视频失败')}
      >
        {videoPath ? (
          <Picture uri={firstFrame} placeholder="xbofang" style={styles.videoFrame} />
        ) : (
          <>
            <Icon name="xbofang" size={48} color="textSoft" strokeWidth={1.25} />
            <AppText strong>点击选择视频</AppText>
            <AppText kind="small" color="textSoft">
              支持 mp4，最大 50MB
            </AppText>
          </>
        )}
      </Touchable>
      {posting.busy && (
        <View style={styles.progress}>
          <AppText kind="small" color="textSoft">
            {`正在上传 ${Math.floor(posting.uploadProgress * 100)}%，离开此页也会继续`}
          </AppText>
          <ProgressBar thin label="上传进度" percent={posting.uploadProgress * 100} />
        </View>
      )}
      <Touchable
        accessibilityLabel="选择封面"
        disabled={posting.busy}
        style={styles.coverRow}
        onPress={createPickHandler(pickCover, '选择封面', '选择封面失败')}
      >
        <View style={styles.words}>
          <AppText strong>封面（可选）</AppText>
          {!coverPath && (
            <AppText kind="small" color="textSoft">
              不选则用视频首帧
            </AppText>
          )}
        </View>
        <Picture uri={coverPath ?? firstFrame} placeholder="pictureAdd" style={styles.cover} />
      </Touchable>
      <View style={styles.textHead}>
        <AppText strong>文案</AppText>
        <AppText kind="small" color="textFaint">
          <NumberText size="xs" color="textFaint">
            {text.length}
          </NumberText>
          /{MAX_TEXT_LENGTH}
        </AppText>
      </View>
      <TextField
        form={undefined}
        multiline
        numberOfLines={4}
        accessibilityLabel="文案"
        placeholder="写点什么吧..."
        value={text}
        onChangeText={(typed) => change({ text: truncateText(typed, MAX_TEXT_LENGTH) })}
      />
    </Screen>
  );
}

/**
 * `empty` is applied after `videoArea`, so its height and background win until a video is chosen.
 * The frame of 225 by 400 has a ratio of 9:16 and leaves 8 above and below it in the area of 416.
 */
const styles = StyleSheet.create({
  // Keeps a gap between the title and the buttons on small phones.
  actions: { flexDirection: 'row', alignItems: 'center', gap: space.s, paddingLeft: space.s },
  videoArea: {
    height: 416,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    borderRadius: radius.l,
    backgroundColor: colors.darkroom,
  },
  empty: {
    height: 280,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: colors.lineStrong,
    backgroundColor: colors.background,
  },
  videoFrame: { width: 225, height: 400, borderRadius: radius.m, backgroundColor: colors.text },
  progress: { gap: space.s },
  coverRow: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingBottom: space.l,
    borderBottomWidth: 1,
    borderBottomColor: colors.line,
  },
  words: { flex: 1 },
  cover: { width: 44, height: 76, borderRadius: 10 },
  textHead: { flexDirection: 'row', justifyContent: 'space-between', marginBottom: -space.s },
});
