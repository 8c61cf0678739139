/*
 * Manages the bank accounts to which merchants and agents withdraw money: list, add, delete and
 * choose the default. One inner function registers the same four endpoints for each role, with its
 * own path and its own card store. Adding an account requires that name and ID number match the
 * user's verified identity. Agents also have an endpoint that returns this identity, so that the
 * form can be filled in with it.
 */
import type { WithdrawAccount, WithdrawAccountDraft } from '../../../src/api/account/withdrawAccounts';
import { requireSignIn, type LocalServer } from '../../core/LocalServer';
import { ok, okWithMessage, refuse } from '../../core/replies';
import type { User } from '../../core/users';
import { getBankCardStore } from '../BankCards';

/** The server refuses card numbers with this ending, so that testers can see the error. */
const UNKNOWN_CARD_ENDING = '0000';

/**
 * Adds the endpoints for bank accounts to which merchants and agents withdraw money. Each role has a list of its own.
 */
export function addWithdrawAccountEndpoints(server: LocalServer): void {
  addRoleEndpoints('merchant', '/user/buz/withdraw-account');
  addRoleEndpoints('agent', '/user/buz/agent-withdraw-account');

  function addRoleEndpoints(role: 'merchant' | 'agent', path: string): void {
    // Fetched once per role and used by the four endpoints below, so they all work on the same
    // list.
    const accounts = getBankCardStore(server, role);

    server.addEndpoint<'getBuzWithdrawAccountList' | 'getAgentWithdrawAccountList'>(
      `GET ${path}/list`,
      requireSignIn(({ user }) => {
        // Fields are picked one by one, so other facts in the store don't reach the app. Branch
        // code and name are sent to agents only, and an account without a holder's name gets an
        // empty one.
        const list = accounts
          .findByUser(user)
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

    server.addEndpoint<'addBuzWithdrawAccount' | 'addAgentWithdrawAccount'>(
      `POST ${path}/add`,
      requireSignIn(({ user, body }) => {
        // What isn't named here is collected in `branch`, from which the branch code and name are
        // read below.
        const { realName, idCard, bankcard, bankName = '', accountType, ...branch } = body as WithdrawAccountDraft;
        // Users whose verification hasn't succeeded have no holder, so a draft with a name fails
        // the comparison on the next line.
        const holder = getVerifiedName(user);
        if (realName !== holder?.realName || idCard !== holder.idCard) return refuse('持卡人与实名信息不一致');
        // The number must consist of 16 to 19 digits. This and the identity check run before the
        // store is asked whether the card is bound, and the account is added only after all three.
        if (!/^\d{16,19}$/.test(bankcard) || bankcard.endsWith(UNKNOWN_CARD_ENDING))
          return refuse('银行卡三要素验证不通过');
        if (accounts.isBound(bankcard)) return refuse('该银行卡已被绑定');
        accounts.add(user, bankName, bankcard, {
          accountName: realName,
          accountType,
          cnapsCode: branch.cnaps_code,
          cnapsName: branch.cnaps_name,
        });
        return okWithMessage('添加成功');
      }),
    );

    server.addEndpoint<'deleteBuzWithdrawAccount' | 'deleteAgentWithdrawAccount'>(
      `DELETE ${path}/:id`,
      requireSignIn(({ user, params }) => {
        // The account is looked up for this user, and a miss is refused before anything is
        // removed.
        const account = accounts.find(user, params.id);
        if (!account) return refuse('提现账户不存在');
        accounts.remove(user, account);
        return okWithMessage('已删除');
      }),
    );

    server.addEndpoint<'setDefaultBuzWithdrawAccount' | 'setDefaultAgentWithdrawAccount'>(
      `PUT ${path}/:id/default`,
      requireSignIn(({ user, params }) => {
        const account = accounts.find(user, params.id);
        if (!account) return refuse('提现账户不存在');
        accounts.makeDefault(user, account);
        return okWithMessage('已设为默认');
      }),
    );
  }

  // Agents can only add accounts in the name of their company's legal representative.
  server.addEndpoint<'getAgentWithdrawLegalInfo'>(
    'GET /user/buz/agent-withdraw-account/legal-person-info',
    requireSignIn(({ user }) => {
      // Both conditions are needed: a verified user who isn't an agent is refused, and so is an
      // agent without a verified name.
      const holder = getVerifiedName(user);
      return user.isAgent && holder
        ? ok({ legal_person_name: holder.realName, legal_person_id_card: holder.idCard })
        : refuse('未找到已通过审核的代理商申请');
    }),
  );
}

/**
 * The parameter `realName` is the verification record, not the name itself. It is returned whole,
 * since callers need the ID number as well, and `undefined` stands for every status other than
 * `success`.
 */
const getVerifiedName = ({ realName }: User) => (realName?.status === 'success' ? realName : undefined);
