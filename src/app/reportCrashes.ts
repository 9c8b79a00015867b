import { sentryInit } from '#/services/reporting/crashReport';

sentryInit();
