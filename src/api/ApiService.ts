/*
 * Builds the one client through which the app sends its requests to the account, base and help
 * servers. Each imported factory takes a request function and returns an object of methods for one
 * topic. `operations` calls the factories with a function for the right host and merges the
 * results into one flat object, which the constructor copies onto the instance. A call such as
 * `apiService.getAddresses()` therefore runs the factory's method, then `request`, and then
 * `sendRequest` with the instance's HTTP client.
 */
import { ACCOUNT_API_HOST, BASE_API_HOST, HELP_API_HOST } from '../config/settings';
import { addressesApi } from './account/addresses';
import { agentApi } from './account/agent';
import { agentApplicationApi } from './account/agentApplication';
import { bankCardsApi } from './account/bankCards';
import { businessWalletApi } from './account/businessWallet';
import { corporateTransferApi } from './account/corporateTransfer';
import { couponsApi } from './account/coupons';
import { dividendsApi } from './account/dividends';
import { favoritesApi } from './account/favorites';
import { friendsApi } from './account/friends';
import { membershipApi } from './account/membership';
import { merchantApi } from './account/merchant';
import { merchantApplicationApi } from './account/merchantApplication';
import { offlineOrdersApi } from './account/offlineOrders';
import { preferencesApi } from './account/preferences';
import { profileApi } from './account/profile';
import { realNameApi } from './account/realName';
import { referrerApi } from './account/referrer';
import { rewardsApi } from './account/rewards';
import { securityApi } from './account/security';
import { settlementAccountApi } from './account/settlementAccount';
import { shopOrdersApi } from './account/shopOrders';
import { shopRefundsApi } from './account/shopRefunds';
import { shopSettingsApi } from './account/shopSettings';
import { signInApi } from './account/signIn';
import { talentApi } from './account/talent';
import { uploadsApi } from './account/uploads';
import { withdrawAccountsApi } from './account/withdrawAccounts';
import { withdrawalsApi } from './account/withdrawals';
import { citiesApi } from './base/cities';
import { configurationApi } from './base/configuration';
import { counterPaymentApi } from './base/counterPayment';
import { customerServiceApi } from './base/customerService';
import { documentRecognitionApi } from './base/documentRecognition';
import { emailCodesApi } from './base/emailCodes';
import { homeApi } from './base/home';
import { lianlianApi } from './base/lianlian';
import { regionDividendsApi } from './base/regionDividends';
import { shopsApi } from './base/shops';
import { talentAssessmentApi } from './base/talentAssessment';
import { talentBargainApi } from './base/talentBargain';
import { talentGroupBuyApi } from './base/talentGroupBuy';
import { talentSquareApi } from './base/talentSquare';
import { videoAuthorsApi } from './base/videoAuthors';
import { videosApi } from './base/videos';
import { createHttpClient, type HttpClient } from './core/http';
import { sendRequest, withOptions, type Request } from './core/request';
import { generateRequestId } from './core/requestId';
import { helpCentreApi } from './help/helpCentre';

/**
 * All requests to the server, except for those to the mall. They are defined in the folders next to this file, sorted
 * by host and topic.
 */
const operations = (account: Request) => {
  // Derived from `account`, with another host as `baseURL`. The factory that receives this
  // function decides where its requests go, so passing `account` to a factory from the base folder
  // would address the wrong server.
  const base = withOptions(account, { baseURL: BASE_API_HOST });
  const help = withOptions(account, { baseURL: HELP_API_HOST });
  // All groups share one flat namespace. If two of them define the same method name, the later
  // spread silently replaces the earlier one, so a new method needs a name that no other group
  // uses.
  return {
    ...signInApi(account),
    ...securityApi(account),
    ...profileApi(account),
    ...realNameApi(account),
    ...uploadsApi(account),
    ...addressesApi(account),
    ...preferencesApi(account),
    ...favoritesApi(account),
    ...friendsApi(account),

    ...offlineOrdersApi(account),
    ...couponsApi(account),
    ...dividendsApi(account),
    ...bankCardsApi(account),
    ...withdrawalsApi(account),
    ...talentApi(account),
    ...referrerApi(account),
    ...membershipApi(account),
    ...rewardsApi(account),

    ...merchantApi(account),
    ...shopSettingsApi(account),
    ...shopOrdersApi(account),
    ...shopRefundsApi(account),
    ...businessWalletApi(account),
    ...settlementAccountApi(account),
    ...withdrawAccountsApi(account),
    ...agentApi(account),
    ...merchantApplicationApi(account),
    ...agentApplicationApi(account),
    ...corporateTransferApi(account),

    ...configurationApi(base),
    ...citiesApi(base),
    ...homeApi(base),
    ...shopsApi(base),
    ...counterPaymentApi(base),
    ...lianlianApi(base),
    ...regionDividendsApi(base),
    ...talentGroupBuyApi(base),
    ...talentBargainApi(base),
    ...talentAssessmentApi(base),
    ...talentSquareApi(base),
    ...videosApi(base),
    ...videoAuthorsApi(base),
    ...customerServiceApi(base),
    ...emailCodesApi(base),
    ...documentRecognitionApi(base),

    ...helpCentreApi(help),
  };
};

// oxlint-disable typescript/no-unsafe-declaration-merging -- the constructor assigns every one of them
export interface ApiService extends ReturnType<typeof operations> {}

/** The client for the app's servers. Each request is a method of this class, except for those to the mall. */
export class ApiService {
  /**
   * Assigned in the constructor body, after `request` has been created. That works because
   * `request` reads this field only when it is called.
   */
  readonly httpClient: HttpClient;
  readonly generateRequestId = generateRequestId;

  /**
   * `baseURL` is the host for the requests made through `account`. The base and help groups keep
   * their own hosts, whatever is passed here.
   */
  constructor(baseURL: string) {
    this.httpClient = createHttpClient(baseURL);
    // Field initializers run before the constructor body, so `this.request` already exists here,
    // although it is declared further down. The copied methods become own properties of the
    // instance, not of the prototype. A method called `request` or `httpClient` would overwrite
    // the field of that name.
    Object.assign(this, operations(this.request));
  }

  /**
   * Must stay an arrow function: the factories receive it as a bare value and call it without the
   * instance, so a normal method would lose `this`. The cast gives it the generic signature with
   * which callers name the type of their data, as in `request<ShippingAddress[]>`.
   */
  readonly request = ((path, options) => sendRequest(this.httpClient, path, options)) as Request;
}

/**
 * Created once, when this module is first imported. Everything that imports it shares the same
 * HTTP client.
 */
export const apiService = new ApiService(ACCOUNT_API_HOST);
