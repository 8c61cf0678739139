export { IM_CONFIG } from './config';
export { getUserSig } from './getUserSig';
export { imService } from './IMService';
