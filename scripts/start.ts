import { serve } from '../backoffice/server';
import { buildSite, SITE } from './site';

const port = Number(process.env.PORT ?? 8080);

buildSite();
serve({ port, site: SITE }).then(({ url, backOffice }) => {
  backOffice.world.endsToday = true;
  console.log(`
  ${url}

  account set  10001 (中国)
  head office  13800000000 / demo1234
  wholesale    13900000000 / demo1234

  What is printed comes out at ${url}/printer. Everything you enter is kept until this command ends.
`);
});
