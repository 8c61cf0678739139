import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { useAuth } from '../../../../services/session/AuthContext';
import { MccField } from '../MccField';
import { EMPTY, type MerchantApplyFormData } from '../merchantForm';
import type { MerchantApply } from '../useMerchantApply';
import { SettlementStep } from './SettlementStep';

jest.mock('../../../../components/layers/MediaViewer', () => ({ MediaViewer: () => null }));
jest.mock('../../../../services/session/AuthContext');
jest.mocked(useAuth).mockReturnValue({ isLoggedIn: false } as ReturnType<typeof useAuth>);

/** A step whose photographs arrive when the test says so. */
function open(Step: React.ComponentType<{ apply: MerchantApply }>, filledIn: Partial<MerchantApplyFormData>) {
  let form!: { values: MerchantApplyFormData; change: MerchantApply['form']['change'] };
  const arriving: ((address: string) => void)[] = [];
  function Filled() {
    const [values, setValues] = useState({ ...EMPTY, ...filledIn });
    const change: typeof form.change = (next) =>
      setValues((present) => ({ ...present, ...(typeof next === 'function' ? next(present) : next) }));
    form = { values, change };
    const mark = () => ({});
    const field = (name: keyof MerchantApplyFormData) => ({ value: values[name] });
    const uploads = {
      isBusy: () => false,
      upload: (_place: string, _photo: object, use: (address: string) => void) => void arriving.push(use),
    };
    const apply = { form: { ...form, mark, field, filling: 0 }, uploads };
    return <Step apply={apply as unknown as MerchantApply} />;
  }
  render(<Filled />);
  return {
    values: () => form.values,
    change: (changes: Partial<MerchantApplyFormData>) => act(() => form.change(changes)),
    arrive: () => act(() => arriving.forEach((use) => use('late.jpg'))),
  };
}

const business = (special_qualification: string) => ({
  id: 1,
  mcc_code: '',
  level1: '',
  level2: '',
  level3: '',
  special_qualification,
});

test('the photograph of one permit is never sent as another', () => {
  const { values, change, arrive } = open(MccField, { mcc: business('特种行业许可证') });
  fireEvent.press(screen.getByLabelText(/^点击上传/));
  change({ mcc: business('食品经营许可证') });
  arrive();
  expect(values().mccQualificationUploads).toEqual([]);
  change({ mcc: business('特种行业许可证') });
  arrive();
  expect(values().mccQualificationUploads).toEqual(['late.jpg']);
});

test('a photograph of the card that comes after people have chosen the other account is gone when they come back', () => {
  const { values, change } = open(SettlementStep, {});
  fireEvent.press(screen.getByLabelText('对公账户结算'));
  change({ settlementBankCardFrontUrl: 'late.jpg', corporateOpenPermitUrl: 'permit.jpg' });
  fireEvent.press(screen.getByLabelText('对公账户结算'));
  expect(values()).toMatchObject({ settlementMethod: 'corporate', corporateOpenPermitUrl: 'permit.jpg' });
  change({ settlementBankCardFrontUrl: 'late.jpg' });
  fireEvent.press(screen.getByLabelText('法人代表个人银行卡结算'));
  expect(values()).toEqual(EMPTY);
});
