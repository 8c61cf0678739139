import type { AxiosInstance } from 'axios';

import { ACCOUNT_API_HOST, BASE_API_HOST, HELP_API_HOST } from '../config/settings';
import { addressesApi } from './account/addresses';
import { favoritesApi } from './account/favorites';
import { friendsApi } from './account/friends';
import { preferencesApi } from './account/preferences';
import { profileApi } from './account/profile';
import { realNameApi } from './account/realName';
import { securityApi } from './account/security';
import { signInApi } from './account/signIn';
import { uploadsApi } from './account/uploads';
import { citiesApi } from './base/cities';
import { configurationApi } from './base/configuration';
import { counterPaymentApi } from './base/counterPayment';
import { homeApi } from './base/home';
import { lianlianApi } from './base/lianlian';
import { shopsApi } from './base/shops';
import { createHttpClient } from './core/http';
import { onHost, send, type Request } from './core/request';
import { generateRequestId } from './core/requestId';
import { helpCentreApi } from './help/helpCentre';

/** The platform's operations, written by host and area in the folders beside this file. */
const operations = (account: Request) => {
  const base = onHost(account, BASE_API_HOST);
  const help = onHost(account, HELP_API_HOST);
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

    ...configurationApi(base),
    ...citiesApi(base),
    ...homeApi(base),
    ...shopsApi(base),
    ...counterPaymentApi(base),
    ...lianlianApi(base),

    ...helpCentreApi(help),
  };
};

// oxlint-disable typescript/no-unsafe-declaration-merging -- the constructor assigns every one of them
export interface ApiService extends ReturnType<typeof operations> {}

/** The one client of the platform: every operation is a method of it. */
export class ApiService {
  readonly httpClient: AxiosInstance;
  readonly generateRequestId = generateRequestId;

  constructor(baseURL: string) {
    this.httpClient = createHttpClient(baseURL);
    Object.assign(this, operations(this.request));
  }

  readonly request = ((path, options) => send(this.httpClient, path, options)) as Request;
}

export const apiService = new ApiService(ACCOUNT_API_HOST);
