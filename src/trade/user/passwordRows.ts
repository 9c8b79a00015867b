import type { FormRow } from '#/components/form/formRows';
import { $t } from '#/services/text/intl';

/** A new password, typed twice. */
export interface NewPassword {
  password: string;
  repeated: string;
}

/** Returns the rules for passwords as a text. The app doesn't check them, as the password service does. */
export const passwordRule = (): string =>
  [
    $t({ defaultMessage: '密码限制位数为6~20位，必须包含以下任意2项：' }),
    $t({ defaultMessage: '1.大写字母A-Z或小写字母a-z' }),
    $t({ defaultMessage: '2.数字0-9' }),
    $t({ defaultMessage: '3.特殊字母符号~!@#$%^&*' }),
  ].join('\n');

interface Look {
  maxLength?: number;
  /** Whether the title shows the rules for passwords. */
  explained?: boolean;
  /** Whether the password belongs to another user. */
  isForeign?: boolean;
}

/** Returns the field for the old password, which is needed to change it. */
export const oldPasswordRow = ({ maxLength, isForeign }: Omit<Look, 'explained'> = {}): FormRow<{ old: string }> => ({
  type: 'text',
  title: $t({ defaultMessage: '原密码' }),
  placeholder: $t({ defaultMessage: '输入原密码' }),
  field: 'old',
  masked: isForeign ? 'foreign' : 'current',
  maxLength,
});

export const newPasswordRows = ({ maxLength, explained = false, isForeign }: Look = {}): FormRow<NewPassword>[] => [
  {
    type: 'text',
    title: $t({ defaultMessage: '新密码' }),
    placeholder: $t({ defaultMessage: '输入新密码' }),
    help: explained ? passwordRule() : undefined,
    field: 'password',
    masked: isForeign ? 'foreign' : 'new',
    maxLength,
  },
  {
    type: 'text',
    title: $t({ defaultMessage: '确认密码' }),
    placeholder: $t({ defaultMessage: '重复输入密码' }),
    field: 'repeated',
    masked: isForeign ? 'foreign' : 'new',
    maxLength,
  },
];

export const userNameRow = <Name extends string>(field: Name) =>
  ({
    type: 'text',
    title: $t({ defaultMessage: '用户名' }),
    placeholder: $t({ defaultMessage: '输入用户名' }),
    field,
    maxLength: 15,
    selectsOnFocus: true,
    asTyped: true,
  }) as const;

export const phoneRow = <Name extends string>(field: Name, maxLength = 11) =>
  ({
    type: 'text',
    title: $t({ defaultMessage: '手机号' }),
    placeholder: $t({ defaultMessage: '输入手机号' }),
    field,
    maxLength,
    keyboard: 'phone-pad',
    selectsOnFocus: true,
  }) as const;
