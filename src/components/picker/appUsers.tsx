import { Text } from '#/components/text/Text';
import type { AppUser } from '#/services/partners/partners';
import { mentions } from '#/services/text/mentions';

/** The branch and the role of a user. */
const post = ({ branchName, systemRoleName }: AppUser) => [branchName, systemRoleName].filter(Boolean);

export const findsUser = (user: AppUser, text: string): boolean => mentions(text, user.appUserName, ...post(user));

export const AppUserLines = ({ user }: { user: AppUser }) => (
  <>
    <Text size="h3" color="dark">
      {user.appUserName}
    </Text>
    <Text size="h4" color="light">
      {post(user).join(' · ')}
    </Text>
  </>
);
