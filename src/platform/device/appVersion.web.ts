import { expo } from '../../../app.json';

export const getAppVersionText = async () => expo.version;
