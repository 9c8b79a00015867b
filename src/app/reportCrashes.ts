import { sentryInit } from '#/services/crashReport';

sentryInit();
