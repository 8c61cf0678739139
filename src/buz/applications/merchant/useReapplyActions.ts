/*
 * Offers three ways back into the form after a rejection: start empty, load the rejected
 * application, or continue the saved draft. Each action resolves to true once the form is ready,
 * and to false if the user cancels or an alert explains why it can't continue. A draft remembers
 * its application in rejectedSourceApplicationId, which decides whether it belongs to the
 * application at hand.
 */
import type { MerchantApplicationRecord } from '../../../api/account/merchantApplication';
import { readId, type Id } from '../../../api/core/fields';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../../platform/alerts/dialogs';
import { log } from '../../../platform/log';
import { DamagedDraftError } from '../../../services/applications/applicationDrafts';
import { askDraftOrRecord } from '../common/askDraftOrRecord';
import type { ReapplyActions } from '../common/review/ApplicationDetailView';
import { formFromRecord } from './applicationRecord';
import { hasContent, type MerchantApplyFormData, type MerchantForm } from './merchantForm';

const DRAFT_OF_APPLICATION_FOUND = '检测到您针对本拒绝单保存的未提交修改，可继续编辑，或重新载入当时提交的申请资料。';
const CONFIRM_START_OVER = '确定要清空并重新填写吗？之前填写的资料将被清除。';

export type MerchantReapplyActions = Required<ReapplyActions<MerchantApplicationRecord>>;

/** Returns the actions that open the form again after an application was rejected. */
export function useReapplyActions(form: MerchantForm): MerchantReapplyActions {
  // Returns a copy and leaves the draft as it is. The id goes through readId here and in the
  // comparisons below, so that both sides have the same form.
  const linkToApplication = (draft: MerchantApplyFormData, id: Id) => ({
    ...draft,
    rejectedSourceApplicationId: readId(id),
  });

  return {
    /** Empties the form and deletes the draft. If there is anything to lose, the user is asked first. */
    startOver: async () => {
      // A draft can exist while the form on screen is empty, so both are considered.
      const hasSomethingToLose = form.hasDraft || form.hasContent;
      if (
        hasSomethingToLose &&
        !(await showConfirm(createDialogOrigin(), '确认重新填写', CONFIRM_START_OVER, {
          no: '取消',
          isDestructive: true,
        }))
      )
        return false;
      await form.clearFormAndDraft();
      return true;
    },

    /**
     * Opens the form with the data of the rejected application. If there is also a draft, the user chooses which of the
     * two to open.
     */
    edit: async (record, id) => {
      // A draft that can't be read counts as no draft, so the user can still load the rejected
      // application.
      const draft = await form.loadDraft().catch(() => undefined);
      if (draft && hasContent(draft)) {
        const isForThisApplication = draft.rejectedSourceApplicationId === readId(id);
        const choice = await askDraftOrRecord(isForThisApplication ? DRAFT_OF_APPLICATION_FOUND : undefined);
        if (!choice) return false;
        if (choice === 'draft') {
          // A draft without a link is tied to this application, but a link to another one is kept:
          // when application 7 is edited, a draft linked to 9 stays linked to 9.
          form.replaceValues(
            isForThisApplication || !draft.rejectedSourceApplicationId ? linkToApplication(draft, id) : draft,
          );
          return true;
        }
      }
      form.replaceValues(formFromRecord(record));
      return true;
    },

    continueDraft: async (id, dialogOrigin) => {
      const origin = { ...dialogOrigin, actionName: '从草稿继续' };
      try {
        const draft = await form.loadDraft();
        if (!draft) {
          showAlert(
            origin,
            '提示',
            '暂无本地草稿。可先选「编辑资料」载入上次提交内容，编辑后会自动保存为草稿；或选「重新填写」从头填写。',
          );
          return false;
        }
        const linkedApplicationId = draft.rejectedSourceApplicationId;
        // Only a link to a different application stops the user. A draft without a link passes and
        // is linked below.
        if (linkedApplicationId && linkedApplicationId !== readId(id)) {
          showAlert(
            origin,
            '提示',
            '当前草稿关联的是另一笔申请，与本次拒绝单不一致。请使用「编辑资料」载入本次申请，或先清空草稿。',
          );
          return false;
        }
        form.replaceValues(linkToApplication(draft, id));
        return true;
      } catch (error) {
        log.warn('从草稿继续（拒绝单）失败:', error);
        // A damaged draft would fail again on the next try, so the user is told to clear it. For
        // other errors the advice is to try again later.
        const isDamaged = error instanceof DamagedDraftError;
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
