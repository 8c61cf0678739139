/*
 * Lets a user return to the form after a refusal, either from nothing, from the refused record or
 * from the saved draft. The result of each action tells the caller whether to go on: false means
 * that the user has declined or has seen an alert. The draft's rejectedSourceApplicationId ties it
 * to one application, and edit and continueDraft compare it with the id they are given.
 */
import type { MerchantApplicationRecord } from '../../../api/account/merchantApplication';
import { readId, type Id } from '../../../api/core/fields';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../../platform/alerts/dialogs';
import { log } from '../../../platform/log';
import { DamagedDraft } from '../../../services/applications/applicationDrafts';
import { chooseSource } from '../common/chooseSource';
import type { WaysBack } from '../common/review/DetailView';
import { formOf } from './applicationRecord';
import { hasContent, type MerchantApplyFormData, type MerchantForm } from './merchantForm';

const OWN_DRAFT = '检测到您针对本拒绝单保存的未提交修改，可继续编辑，或重新载入当时提交的申请资料。';
const RESTART = '确定要清空并重新填写吗？之前填写的资料将被清除。';

export type MerchantWaysBack = Required<WaysBack<MerchantApplicationRecord>>;

/** The ways back into the form for an application that was refused. */
export function useReentry(form: MerchantForm): MerchantWaysBack {
  // Spreads the draft into a new object, so the draft that was read isn't changed. readId brings
  // the id into the form that the comparisons with === rely on.
  const tie = (draft: MerchantApplyFormData, id: Id) => ({
    ...draft,
    rejectedSourceApplicationId: readId(id),
  });

  return {
    /** Begins anew. What was filled in goes, so it is asked about first. */
    startOver: async () => {
      // If there is neither a draft nor content, the form is finished without a question.
      const hasSomethingToLose = form.hasDraft || form.hasContent;
      if (
        hasSomethingToLose &&
        !(await showConfirm(createDialogOrigin(), '确认重新填写', RESTART, { no: '取消', isDestructive: true }))
      )
        return false;
      await form.finish();
      return true;
    },

    /** With what was sent then, or with the changes that people have made since. */
    edit: async (record, id) => {
      // A read error is ignored here, because the refused record is still available. In
      // continueDraft the draft is all there is, so the error is reported there.
      const draft = await form.readDraft().catch(() => undefined);
      if (draft && hasContent(draft)) {
        const isOwn = draft.rejectedSourceApplicationId === readId(id);
        const choice = await chooseSource(isOwn ? OWN_DRAFT : undefined);
        if (!choice) return false;
        if (choice === 'draft') {
          // With id 7, a draft tied to 7 or to nothing ends up tied to 7, while one tied to 9 is
          // opened unchanged.
          form.refill(isOwn || !draft.rejectedSourceApplicationId ? tie(draft, id) : draft);
          return true;
        }
      }
      // Reached without a usable draft, or when the user prefers the record to the draft.
      form.refill(formOf(record));
      return true;
    },

    continueDraft: async (id, dialogOrigin) => {
      const origin = { ...dialogOrigin, actionName: '从草稿继续' };
      try {
        const draft = await form.readDraft();
        if (!draft) {
          showAlert(
            origin,
            '提示',
            '暂无本地草稿。可先选「编辑资料」载入上次提交内容，编辑后会自动保存为草稿；或选「重新填写」从头填写。',
          );
          return false;
        }
        const source = draft.rejectedSourceApplicationId;
        // Unlike edit, this refuses a draft of another application instead of opening it.
        if (source && source !== readId(id)) {
          showAlert(
            origin,
            '提示',
            '当前草稿关联的是另一笔申请，与本次拒绝单不一致。请使用「编辑资料」载入本次申请，或先清空草稿。',
          );
          return false;
        }
        form.refill(tie(draft, id));
        return true;
      } catch (error) {
        log.warn('从草稿继续（拒绝单）失败:', error);
        // The type of the error selects the advice: clear a damaged draft, or retry after another
        // failure.
        const isDamaged = error instanceof DamagedDraft;
        showAlert(
          dialogOrigin,
          '提示',
          isDamaged ? '草稿数据无效，请在申请页草稿箱中清空后重试。' : '读取草稿失败，请稍后重试。',
        );
        return false;
      }
    },
  };
}
