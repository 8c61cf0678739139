/** What the chat screens take: the service, its settings and the platform's signature. */
export { IM_CONFIG } from './config';
export { getUserSig } from './getUserSig';
export { imService } from './IMService';
