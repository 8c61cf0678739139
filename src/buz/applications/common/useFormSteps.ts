import type { ApiResult } from '../../../api/core/ApiResult';
import { confirmDiscard } from '../../../hooks/formContainer';
import { useFieldErrors, type Check } from '../../../hooks/useFieldErrors';
import { presentAlert } from '../../../platform/alerts/alert';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import type { ApplicationForm, ApplicationValues } from './useApplicationForm';

/** A check of the user's input by the server, such as that of a verification code. */
export interface ServerCheck<Values> {
  request: () => Promise<ApiResult>;
  /** Title of the error message. `defaultMessage` is its text if the server gives no reason. */
  title: string;
  defaultMessage: string;
  /** The field that gets the error message. */
  field: keyof Values;
  /** The form field that stores whether the check has passed. */
  resultField?: keyof Values;
}

/** The checks that must pass before the next step. */
export interface StepChecks<Values> {
  checks: readonly Check<Values>[];
  serverChecks?: readonly ServerCheck<Values>[];
  /** Checks that run only after all server checks have passed. */
  laterChecks?: readonly Check<Values>[];
}

interface Options<Values extends ApplicationValues> {
  form: ApplicationForm<Values>;
  getStepChecks: (values: Values) => StepChecks<Values>;
  /**
   * The fields that server checks depend on. If the user changes one of them during a check, the check doesn't count.
   */
  serverCheckedFields: readonly (keyof Values)[];
  /**
   * Returns an error that takes priority over all other checks, for example if data hasn't loaded. Returns undefined if
   * there is none.
   */
  findBlockingProblem: (values: Values) => Promise<Check<Values> | undefined>;
  /** Called when the user goes back from the page before the first step. */
  onLeave: () => void;
  beforeStepBack?: () => Promise<void>;
}

/** Moves between the steps of an application form, and shows the errors of the current step. */
export function useFormSteps<Values extends ApplicationValues>({
  form,
  getStepChecks,
  serverCheckedFields,
  findBlockingProblem,
  onLeave,
  beforeStepBack,
}: Options<Values>) {
  const { uploads } = form;
  /**
   * Goes back by one step, or leaves the form from the introduction. This also works during a server check, so that the
   * user never has to wait for it.
   */
  const handleBack = async () => {
    const { step } = form.values;
    if (step > 0) {
      void beforeStepBack?.();
      return form.change((currentValues) =>
        currentValues.step === step ? ({ step: step - 1 } as Partial<Values>) : {},
      );
    }
    // Ask the user only if photos are still uploading. All other values are saved in the draft.
    if (!uploads.busy || (await confirmDiscard('uploads'))) onLeave();
  };
  const { checks, laterChecks = [] } = getStepChecks(form.values);
  const { errorProps, showFirstProblem, showServerRejection } = useFieldErrors(form.values, [
    ...checks,
    ...laterChecks,
  ]);

  const areCheckedFieldsUnchanged = (checkedValues: Values, currentValues: Values) =>
    serverCheckedFields.every((name) => currentValues[name] === checkedValues[name]);
  const changeIfStillChecked = (checkedValues: Values, changes: Partial<Values>) =>
    form.change((currentValues) => (areCheckedFieldsUnchanged(checkedValues, currentValues) ? changes : {}));

  /**
   * Runs a server check, stores its result in the form, and shows an error if it fails. Returns whether it has passed.
   */
  const runServerCheck = async (
    values: Values,
    { request, title, defaultMessage, field, resultField }: ServerCheck<Values>,
    origin: DialogOrigin,
  ) => {
    const { success, message, requiresLogin, outcomeUnknown } = await request();
    if (resultField && !outcomeUnknown && !requiresLogin)
      changeIfStillChecked(values, { [resultField]: success } as Partial<Values>);
    if (!success && !requiresLogin) {
      if (outcomeUnknown) showAlert({ ...origin, actionName: '申请资料' }, title, message || defaultMessage);
      else showServerRejection(title, message || defaultMessage, field);
    }
    return success;
  };

  /** Calls `onValid` with the values if all checks of the current step have passed. Otherwise shows the first error. */
  const proceed = (onValid: (values: Values, origin: DialogOrigin) => Promise<void> | void) =>
    form.runIfValid(async (values, origin) => {
      // A photo that is still uploading would be missing: the checks would fail, or the application would be sent
      // without it.
      if (uploads.busy) return presentAlert('提示', '图片正在上传，请稍候');
      const blockingProblem = await findBlockingProblem(values);
      const { checks, serverChecks = [], laterChecks = [] } = getStepChecks(values);
      if (showFirstProblem(blockingProblem ? [blockingProblem] : checks)) return undefined;
      for (const check of serverChecks) if (!(await runServerCheck(values, check, origin))) return undefined;
      return showFirstProblem(laterChecks) ? undefined : onValid(values, origin);
    });

  return {
    /** The form with the error messages of the current step added to its fields. */
    form: {
      ...form,
      field: (...[name]: Parameters<typeof form.field>) => ({ ...form.field(name), ...errorProps(name) }),
      errorProps: (name: keyof Values) => ({ ...form.errorProps(name), ...errorProps(name) }),
    },
    uploads,
    proceed,
    handleNext: () =>
      proceed(async (checkedValues) => {
        await form.save();
        // The user may have gone back or changed something during the server checks.
        const currentValues = form.getLatestValues();
        if (currentValues.step !== checkedValues.step || !areCheckedFieldsUnchanged(checkedValues, currentValues))
          return;
        const { checks, laterChecks = [] } = getStepChecks(currentValues);
        if (!showFirstProblem([...checks, ...laterChecks]))
          changeIfStillChecked(checkedValues, { step: checkedValues.step + 1 } as Partial<Values>);
      }),
    handleBack,
  };
}
