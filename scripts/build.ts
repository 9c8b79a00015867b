import { buildSite } from './site';

buildSite();
