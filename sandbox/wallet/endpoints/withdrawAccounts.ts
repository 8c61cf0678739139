import type { WithdrawAccount, WithdrawAccountDraft } from '../../../src/api/account/withdrawAccounts';
import type { Person } from '../../core/people';
import { signedIn, type Platform } from '../../core/Platform';
import { done, ok, refuse } from '../../core/replies';
import { accountsOf } from '../BankCards';

/** No bank has given out a card that ends so. */
const NOBODYS = '0000';

/** Where the money of shops and of agents goes, each with accounts of their own. */
export function withdrawAccounts(platform: Platform): void {
  side('merchant', '/user/buz/withdraw-account');
  side('agent', '/user/buz/agent-withdraw-account');

  function side(role: 'merchant' | 'agent', path: string): void {
    const accounts = accountsOf(platform, role);

    platform.on<'getBuzWithdrawAccountList' | 'getAgentWithdrawAccountList'>(
      `GET ${path}/list`,
      signedIn(({ person }) => {
        const list = accounts
          .of(person)
          .map(({ id, bankName, cardNo, cardType, isDefault, accountName = '', ...facts }): WithdrawAccount => ({
            id,
            bankName,
            accountName,
            cardNo,
            cardType,
            isDefault,
            accountType: facts.accountType,
            ...(role === 'agent' && { cnapsCode: facts.cnapsCode, cnapsName: facts.cnapsName }),
          }));
        return ok({ list, total: list.length });
      }),
    );

    platform.on<'addBuzWithdrawAccount' | 'addAgentWithdrawAccount'>(
      `POST ${path}/add`,
      signedIn(({ person, body }) => {
        const { realName, idCard, bankcard, bankName = '', accountType, ...branch } = body as WithdrawAccountDraft;
        const holder = provenNameOf(person);
        if (realName !== holder?.realName || idCard !== holder.idCard) return refuse('持卡人与实名信息不一致');
        if (!/^\d{16,19}$/.test(bankcard) || bankcard.endsWith(NOBODYS)) return refuse('银行卡三要素验证不通过');
        if (accounts.isBound(bankcard)) return refuse('该银行卡已被绑定');
        accounts.add(person, bankName, bankcard, {
          accountName: realName,
          accountType,
          cnapsCode: branch.cnaps_code,
          cnapsName: branch.cnaps_name,
        });
        return done('添加成功');
      }),
    );

    platform.on<'deleteBuzWithdrawAccount' | 'deleteAgentWithdrawAccount'>(
      `DELETE ${path}/:id`,
      signedIn(({ person, params }) => {
        const account = accounts.find(person, params.id);
        if (!account) return refuse('提现账户不存在');
        accounts.remove(person, account);
        return done('已删除');
      }),
    );

    platform.on<'setDefaultBuzWithdrawAccount' | 'setDefaultAgentWithdrawAccount'>(
      `PUT ${path}/:id/default`,
      signedIn(({ person, params }) => {
        const account = accounts.find(person, params.id);
        if (!account) return refuse('提现账户不存在');
        accounts.makeDefault(person, account);
        return done('已设为默认');
      }),
    );
  }

  // Agents sign in the name of their company's legal person.
  platform.on<'getAgentWithdrawLegalInfo'>(
    'GET /user/buz/agent-withdraw-account/legal-person-info',
    signedIn(({ person }) => {
      const holder = provenNameOf(person);
      return person.isAgent && holder
        ? ok({ legal_person_name: holder.realName, legal_person_id_card: holder.idCard })
        : refuse('未找到已通过审核的代理商申请');
    }),
  );
}

const provenNameOf = ({ realName }: Person) => (realName?.status === 'success' ? realName : undefined);
