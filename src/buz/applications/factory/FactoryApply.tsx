/*
 * Leads through three pages of fields and a closing page that points to customer service. The
 * pages are data: STEPS gives the titles, fields and messages, and one component renders whichever
 * entry the current step selects. The step number is kept among the form values, so moving on or
 * back is an ordinary form change. Moving on goes through the form's validation, which asks
 * getChecks about the current page; moving back skips it.
 */
import { Button } from '../../../components/controls/Button';
import { PhoneField } from '../../../components/controls/PhoneField';
import { TextField, type TextFieldProps } from '../../../components/controls/TextField';
import { TextLink } from '../../../components/controls/TextLink';
import type { Check } from '../../../hooks/useFieldErrors';
import { useForm } from '../../../hooks/useForm';
import { openRoute } from '../../../services/navigation/openRoute';
import { StepHeading, StepScreen } from '../common/ApplicationFormScreen';
import { ConfirmHeading } from '../common/ConfirmHeading';
import { Notice } from '../common/Notice';

/**
 * The form's type is derived from this object, so a new field has to be added here before STEPS
 * can name it. Steps count from 1.
 */
const EMPTY = {
  step: 1,
  factoryName: '',
  factoryAddress: '',
  factoryType: '',
  productionScale: '',
  businessLicense: '',
  productionLicense: '',
  qualityCertificate: '',
  legalPerson: '',
  legalPersonPhone: '',
  legalPersonIdCard: '',
  bankAccount: '',
  bankName: '',
};

type FactoryApplyForm = typeof EMPTY;

interface Field extends Pick<
  TextFieldProps,
  'placeholder' | 'multiline' | 'maxLength' | 'inputMode' | 'autoCapitalize'
> {
  /**
   * Leaving out 'step' keeps the one numeric value away from the text fields.
   */
  name: Exclude<keyof FactoryApplyForm, 'step'>;
  label: string;
}

/** All fields are required. `missingMessage` is shown if one of them is empty. */
const STEPS: { title: string; missingMessage: string; fields: Field[] }[] = [
  {
    title: '工厂信息',
    missingMessage: '请填写完整的工厂信息',
    fields: [
      { name: 'factoryName', label: '工厂名称', placeholder: '请输入工厂名称' },
      { name: 'factoryAddress', label: '工厂地址', placeholder: '请输入详细工厂地址', multiline: true },
      { name: 'factoryType', label: '工厂类型', placeholder: '如：食品加工、服装制造、电子生产等' },
      { name: 'productionScale', label: '生产规模', placeholder: '如：年产值、员工数量等' },
    ],
  },
  {
    title: '生产资质',
    missingMessage: '请填写完整的生产资质信息',
    fields: [
      { name: 'businessLicense', label: '营业执照号', placeholder: '请输入营业执照号' },
      { name: 'productionLicense', label: '生产许可证号', placeholder: '请输入生产许可证号' },
      { name: 'qualityCertificate', label: '质量认证证书号', placeholder: '请输入质量认证证书号' },
    ],
  },
  {
    title: '财务信息',
    missingMessage: '请填写完整的财务信息',
    fields: [
      { name: 'legalPerson', label: '法人代表', placeholder: '请输入法人代表姓名' },
      { name: 'legalPersonPhone', label: '联系电话', placeholder: '请输入联系电话' },
      {
        name: 'legalPersonIdCard',
        label: '身份证号',
        placeholder: '请输入身份证号',
        maxLength: 18,
        autoCapitalize: 'characters',
      },
      { name: 'bankAccount', label: '银行账户', placeholder: '请输入银行账户', inputMode: 'numeric' },
      { name: 'bankName', label: '开户银行', placeholder: '请输入开户银行' },
    ],
  },
];

/**
 * One label more than STEPS has entries: the fourth belongs to the closing page, which has no
 * fields.
 */
const LABELS = [...STEPS.map(({ title }) => title), '提交审核'];

const NOT_AVAILABLE_ONLINE = '暂不支持在线提交，请联系客服';

/**
 * Checks the fields of the current page, so empty fields on later pages don't hold the user up.
 */
function getChecks(form: FactoryApplyForm): Check<FactoryApplyForm>[] {
  // Steps count from 1 and the array from 0, so step 2 reads STEPS[1]. On step 4 there is no
  // entry, and the fallbacks give an empty list of checks.
  const { fields = [], missingMessage } = STEPS[form.step - 1] ?? {};
  // Each check pairs a problem with the field it belongs to. An empty field yields the page's
  // message, a filled one yields false.
  return fields.map(({ name }) => [!form[name] && missingMessage, name]);
}

const contactService = () => openRoute('Service');

/**
 * Collects the data that a factory needs to join. It can't be submitted in the app: the user sends it to customer
 * service.
 */
export function FactoryApply() {
  const form = useForm({ kind: 'factory application', recordId: 'own' }, EMPTY, {
    check: getChecks,
    transientFields: ['step'],
  });
  const { step } = form.values;
  // Undefined on the first step, where there is no earlier page to return to.
  const stepBack = step > 1 ? () => form.change({ step: step - 1 }) : undefined;
  // Undefined on step 4, which is what brings up the closing page with the contact button.
  const currentStep = STEPS[step - 1];

  return (
    <StepScreen title="工厂申请" labels={LABELS} step={step} stepBack={stepBack}>
      {currentStep ? (
        <>
          <StepHeading title={currentStep.title} />
          {step === 1 && (
            <Notice title={NOT_AVAILABLE_ONLINE} lines={['您可以先在这里整理好资料，再交给客服。']}>
              <TextLink icon="xkefu" label="联系客服" onPress={contactService} />
            </Notice>
          )}
          {currentStep.fields.map(({ name, ...field }) => {
            // The name is taken out of the spread because it serves as key and as argument to
            // form.field. What form.field returns is spread last, so it wins over a property of
            // the same name from STEPS.
            const FieldComponent = name === 'legalPersonPhone' ? PhoneField : TextField;
            return <FieldComponent required key={name} {...field} {...form.field(name)} />;
          })}
          <Button label="下一步" onPress={() => void form.runIfValid(() => form.change({ step: step + 1 }))} />
        </>
      ) : (
        <>
          <ConfirmHeading text={NOT_AVAILABLE_ONLINE} />
          <Button label="联系客服" onPress={contactService} />
        </>
      )}
    </StepScreen>
  );
}
