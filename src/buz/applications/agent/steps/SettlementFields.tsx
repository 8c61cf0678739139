/*
 * Lets the applicant choose the kind of settlement account and then fill it in, by hand or from a
 * saved card. The form holds the values, and `useAgentSettlementFields` presents them to the
 * shared bank fields under their own names. A saved card is copied into those fields and its id is
 * remembered separately, to mark the selected card. Editing the card number or bank later clears
 * that id, so the mark doesn't stay on a card that no longer matches.
 */
import { StyleSheet, View } from 'react-native';

import type { WithdrawAccount } from '../../../../api/account/withdrawAccounts';
import { apiService } from '../../../../api/ApiService';
import { readFlag, readRows, readText } from '../../../../api/core/fields';
import { AppText } from '../../../../components/base/AppText';
import { ChoiceCard } from '../../../../components/controls/ChoiceCard';
import { FormHeading } from '../../../../components/controls/FormHeading';
import { TextLink } from '../../../../components/controls/TextLink';
import { ErrorCard } from '../../../../components/page/PageState';
import { space } from '../../../../components/tokens';
import { BankBranchFields } from '../../../../domains/money/bankAccount/BankBranchFields';
import { BankField } from '../../../../domains/money/bankAccount/BankField';
import { CardNumberField } from '../../../../domains/money/bankAccount/CardNumberField';
import { useScreenData } from '../../../../hooks/useScreenData';
import { useAppNavigation } from '../../../../services/navigation/useAppNavigation';
import { useAgentStatus } from '../../../common/useAgentStatus';
import { Notice } from '../../common/Notice';
import { SettlementMethodPicker, type SettlementMethod } from '../../common/SettlementMethodPicker';
import type { AgentApply } from '../useAgentApply';
import { useAgentSettlementFields } from '../useAgentSettlementFields';

/**
 * The keys are stored in the form as `settlementAccountType`. 'corporate' is also compared
 * literally in other places, so a key can't be renamed here alone.
 */
const SETTLEMENT_METHODS: SettlementMethod[] = [
  { key: 'legal_person', icon: 'bankCard', title: '法人代表个人账户', text: '结算至法人名下银行卡' },
  { key: 'corporate', icon: 'building', title: '对公账户', text: '结算至公司/主体对公账户' },
];

/**
 * Shown before submission, when the amount isn't known yet, so the text refers to the dialog and
 * the details page for it.
 */
const TRANSFER_EXPLANATION =
  '选对公结算并提交成功后，需要您用本页填写的公司对公户转一笔很少的钱（具体金额提交后告知），用于确认是您在操作。网银备注写「打款验证」即可，转完后点「我已打款」。不要用个人卡、支付宝、微信或其他公司账户。未完成前，入驻审核无法通过。转多少、收款账户等信息在提交成功后的弹窗或「审核进度 → 详情」中查看。';

/**
 * The bank account that receives the agent's income. Set `form.resetCount` as the `key`, so that the state of the bank
 * fields is reset together with the form.
 */
export function SettlementFields({ apply }: { apply: AgentApply }) {
  const { form } = apply;
  const { settlementAccountType } = form.values;
  // Any other value, including an empty one, gets the texts for a personal account.
  const isCorporate = settlementAccountType === 'corporate';
  // The adapter removes spaces from the card number before it stores it, so the form holds
  // "62220000" when the field shows "6222 0000".
  const account = useAgentSettlementFields(form);
  return (
    <>
      <FormHeading
        title="结算银行卡"
        hint={
          isCorporate
            ? '可从已保存卡选择，或手动输入账号。请选择开户支行及联行号。'
            : '须与法人信息通过三要素验证；可从已保存卡选择，或手动输入卡号（自动识别开户银行）。请选择开户支行及联行号。'
        }
      />
      <SettlementMethodPicker
        label="收款账户性质"
        hint="便于进件时区分对公账户与法人个人账户"
        methods={SETTLEMENT_METHODS}
        selectedKey={settlementAccountType}
        onSelect={(type) => form.change({ settlementAccountType: type })}
      />
      {isCorporate && <Notice title="对公打款验证（说明）" lines={[TRANSFER_EXPLANATION]} />}
      <SavedCards
        selectedId={form.values.selectedAgentWithdrawCardId}
        onSelect={({ id, bankName, cardNo, cnapsCode, cnapsName }) => {
          // All four values are replaced, so a saved card without a branch doesn't keep the branch
          // of the card selected before it.
          account.setAccount({
            cardNumber: readText(cardNo),
            bankName: readText(bankName),
            cnapsCode: readText(cnapsCode),
            cnapsName: readText(cnapsName),
          });
          // Must come after `setAccount`. The adapter's change handler sets this id to null
          // whenever it receives a card number or bank name, so in the opposite order the new
          // selection would be lost.
          form.change({ selectedAgentWithdrawCardId: readText(id) });
        }}
      />
      <CardNumberField
        required
        large
        bankAccount={account}
        label={isCorporate ? '对公账号' : '银行卡号'}
        placeholder={isCorporate ? '请输入公司账户的账号' : '16-19位，输入后自动识别开户银行'}
        {...form.errorProps('bankAccount')}
      />
      <BankField
        required
        bankAccount={account}
        recognizedLabel="已识别"
        recognizingText="正在识别开户银行…"
        {...form.errorProps('bankName')}
      />
      <BankBranchFields required hasBorder bankAccount={account} {...form.errorProps('cnapsCode')} />
    </>
  );
}

interface SavedCardsProps {
  /**
   * Null when the account in the form doesn't come from a saved card, for example after the number
   * was edited.
   */
  selectedId: string | null;
  onSelect: (card: WithdrawAccount) => void;
}

/** Lets the applicant select one of their saved bank cards. Only users who are already agents can add a card here. */
function SavedCards({ selectedId, onSelect }: SavedCardsProps) {
  const { navigate } = useAppNavigation();
  const agent = useAgentStatus();
  // A refusal counts as an empty list instead of an error, because saved cards are just a shortcut
  // and the number can still be typed in.
  const cards = useScreenData(apiService.getAgentWithdrawAccountList, {
    whenEmpty: 'failed',
    whenRefused: { list: [] },
  });
  const rows = readRows(cards.data?.list);
  // Without data, either the error or the loading text is shown. An empty list shows neither and
  // leaves out the radio group.
  return (
    <>
      {!cards.data &&
        (cards.failure ? (
          <ErrorCard message={cards.failure} onRetry={() => void cards.reload()} />
        ) : (
          <AppText kind="small" color="textSoft">
            正在加载已保存银行卡…
          </AppText>
        ))}
      {rows.length > 0 && (
        <View accessibilityRole="radiogroup" aria-label="已保存银行卡" style={styles.choices}>
          {rows.map((card) => {
            // For example, bank "A" with number 6222000012345678 as the default card gives "A（尾号
            // 5678） · 默认". A number shorter than four digits is shown whole.
            const name = `${readText(card.bankName)}（尾号 ${readText(card.cardNo).slice(-4)}）${readFlag(card.isDefault) ? ' · 默认' : ''}`;
            // The selected id was stored through `readText`, so the card's id is read in the same
            // way before the strict comparison.
            return (
              <ChoiceCard
                key={card.id}
                label={name}
                selected={readText(card.id) === selectedId}
                onPress={() => onSelect(card)}
              >
                <AppText style={styles.fill}>{name}</AppText>
              </ChoiceCard>
            );
          })}
        </View>
      )}
      {readFlag(agent.data?.isAgent) && (
        <TextLink
          hasArrow
          label="添加银行卡（保存到「代理商提现卡」列表）"
          onPress={() => navigate('BuzAddAgentWithdrawAccount')}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  choices: { gap: space.s },
  fill: { flex: 1 },
});
