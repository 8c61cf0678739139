/*
 * Lists the withdrawal accounts of one owner and lets the user add an account, delete one or make
 * one the default. Both exported screens render the same list and differ only in the
 * `AccountOwner` they pass, which supplies the API, the texts and the route for adding.
 * `useBankCardList` holds the rows and carries out the changes; the cards only report presses and
 * show whether their own account is busy.
 */
import type { WithdrawAccount } from '../../../api/account/withdrawAccounts';
import { readFlag, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Button } from '../../../components/controls/Button';
import { BulletList } from '../../../components/lists/BulletList';
import { LoadableContent } from '../../../components/page/LoadableContent';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { CardsSkeleton } from '../../../components/page/Skeleton';
import { BankCardFace } from '../../../domains/money/BankCardFace';
import { BankCardButton, BankCardTile } from '../../../domains/money/BankCardTile';
import { useBankCardList } from '../../../domains/money/useBankCardList';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { AGENT_OWNER, MERCHANT_OWNER, type AccountOwner } from './accountOwners';

export const MerchantBankAccounts = () => <AccountList accountOwner={MERCHANT_OWNER} />;

export const AgentBankAccounts = () => <AccountList accountOwner={AGENT_OWNER} />;

/** The bank accounts to which a merchant or an agent can withdraw money. */
function AccountList({ accountOwner: { title, cardApi, addRoute, tip } }: { accountOwner: AccountOwner }) {
  // Takes the user to the add screen that belongs to this owner, through the owner's `addRoute`.
  const navigation = useAppNavigation();
  const accounts = useBankCardList(cardApi);
  // When the user is signed out there is no add button. The empty state is inside the loaded
  // content, so a list that is still loading isn't announced as empty. The tips follow the cards
  // whether or not there are accounts.
  return (
    <Screen
      header={<ScreenHeader title={title} />}
      footer={
        accounts.screenData.isSignedOut ? undefined : (
          <Button icon="plus" label="添加提现账户" onPress={() => navigation.navigate(addRoute)} />
        )
      }
    >
      <LoadableContent screenData={accounts.screenData} skeleton={<CardsSkeleton />}>
        {() => (
          <>
            {accounts.list.length === 0 && <EmptyState title="暂无提现账户" hint="请添加提现账户以便进行提现操作" />}
            {accounts.list.map((account) => (
              <AccountCard
                key={readText(account.id)}
                account={account}
                busy={accounts.isBusy(account)}
                onMakeDefault={() => void accounts.makeDefault(account)}
                onDelete={() => void accounts.remove(account)}
              />
            ))}
            <Card>
              <BulletList {...tip} />
            </Card>
          </>
        )}
      </LoadableContent>
    </Screen>
  );
}

interface AccountProps {
  account: WithdrawAccount;
  /**
   * True while a change to this account is running. It disables both buttons, so a second change
   * can't be started from the same card.
   */
  busy: boolean;
  onMakeDefault: () => void;
  onDelete: () => void;
}

function AccountCard({ account, busy, onMakeDefault, onDelete }: AccountProps) {
  const bankName = readText(account.bankName);
  // The default account gets no button for making it the default, but it can still be deleted.
  const isDefault = readFlag(account.isDefault);
  // An account type other than 'personal', even a missing one, is labelled as a corporate account.
  const isPersonal = account.accountType === 'personal';
  // `filter(Boolean)` drops an empty card type, so no separator is left hanging: '储蓄卡' gives
  // '法人银行卡 · 储蓄卡', and no type gives just '法人银行卡'.
  const kind = isPersonal ? ['法人银行卡', readText(account.cardType)].filter(Boolean).join(' · ') : '对公账户';
  // Only the last four characters of the card number are shown: a number ending in 3456 reads
  // '**** **** **** 3456'. The bank name goes to the buttons too, as their labels are the same on
  // every card.
  return (
    <BankCardTile
      face={
        <BankCardFace
          bankName={bankName}
          cardType={kind}
          number={`**** **** **** ${readText(account.cardNo).slice(-4)}`}
          isDefault={isDefault}
        >
          <AppText color="onDark">{readText(account.accountName)}</AppText>
        </BankCardFace>
      }
    >
      {!isDefault && <BankCardButton label="设为默认" bankName={bankName} disabled={busy} onPress={onMakeDefault} />}
      <BankCardButton icon="xshanchu" label="删除" bankName={bankName} disabled={busy} onPress={onDelete} />
    </BankCardTile>
  );
}
