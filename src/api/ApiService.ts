import type { AxiosInstance } from 'axios';

import { ACCOUNT_API_HOST } from '../config/settings';
import { profileApi } from './account/profile';
import { createHttpClient } from './core/http';
import { send, type Request } from './core/request';
import { generateRequestId } from './core/requestId';

/** The platform's operations, written by area and host in the folders beside this file. */
const operations = (request: Request) => ({
  ...profileApi(request),
});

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
