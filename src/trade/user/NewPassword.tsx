import { $t } from '#/services/text/intl';
import { NewPasswordTitle, PasswordItem } from '#/trade/user/PasswordItem';
import type { useFields } from '#/trade/user/useFields';

interface Props {
  field: ReturnType<typeof useFields<{ password: string; repeated: string }>>['field'];
  maxLength: number;
  /** The title tells the rule for passwords. */
  explained?: boolean;
}

/** The rows for a new password, typed twice. */
export const NewPassword = ({ field, maxLength, explained = false }: Props) => (
  <>
    <PasswordItem
      title={$t({ defaultMessage: '新密码' })}
      heading={explained ? <NewPasswordTitle /> : undefined}
      placeholder={$t({ defaultMessage: '输入新密码' })}
      maxLength={maxLength}
      {...field('password')}
    />
    <PasswordItem
      title={$t({ defaultMessage: '确认密码' })}
      placeholder={$t({ defaultMessage: '重复输入密码' })}
      maxLength={maxLength}
      {...field('repeated')}
    />
  </>
);
