import {
  appManifest,
  BASIC_TOKEN,
  DEPLOYMENT_ANDROID,
  DEPLOYMENT_IOS,
  SERVICE_HOST,
  TRELIX_HOST,
  USER_CENTER_HOST,
} from '#/services/platform/buildConfig';

/** The addresses and keys of the services for the current account set. */
export interface UserEnv {
  /** Hot-update deployment keys. */
  ios: string;
  android: string;
  /** Base address of the store-operations services. */
  host: string;
  userCenterHost: string;
  /** Client id and secret at the user centre, "id:secret" in Base64. */
  basicAuthToken: string;
  /** Base address of the payment service. */
  trelixHost: string;
  /** Every back-office request goes to this address. */
  gateway: string;
  /** People sign in at the identity server instead of the user centre. */
  environment: boolean;
  /** Tag of the deployment, sent as "x-environment". */
  xEnvironment: string;
  /** A development environment: requests are signed with the test key. */
  isDev?: boolean;
  /** The account set that the record was made for. */
  bookCode: string;
  bookScopeId: string;
}

/** Used until the configuration of an account set is known. */
export const productionEnv: Readonly<UserEnv> = {
  ios: DEPLOYMENT_IOS,
  android: DEPLOYMENT_ANDROID,
  host: SERVICE_HOST,
  userCenterHost: USER_CENTER_HOST,
  basicAuthToken: BASIC_TOKEN,
  trelixHost: TRELIX_HOST,
  gateway: '',
  environment: false,
  xEnvironment: '',
  bookCode: '',
  bookScopeId: '',
};

let current = productionEnv;

export const getEnv = (): Readonly<UserEnv> => current;

export function setEnv(environment: Readonly<UserEnv>): void {
  current = environment;
}

export const setBookScopeId = (bookScopeId: string): void => setEnv({ ...current, bookScopeId });

/** Version and build number, such as "1.0.0.12". */
export const getVersion = (): string => `${appManifest.version}.${appManifest.dist}`;
