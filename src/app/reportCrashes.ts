import { sentryInit } from '#/services/diagnostics/crashReport';

sentryInit();
