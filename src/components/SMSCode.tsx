import { useEffect, useEffectEvent } from 'react';
import { useCountingDown } from '#/components/hooks/useCountingDown';
import { Text } from '#/components/Text';
import { useRequest } from '#/components/useRequest';
import { sendCheckCode } from '#/services/commonService/resources';
import { $t } from '#/services/intl';

interface Props {
  /** The user's number. */
  userId: string | number;
  phone?: string;
  /** Gets the error instead of the usual dialog. */
  onError?: (error: unknown) => void;
  /** Sends once as soon as the button is shown. */
  autoSend?: boolean;
}

/** Seconds between two codes. */
const WAIT = 180;

/** Sends a check code to a phone. */
export function SMSCode({ userId, phone, onError, autoSend = false }: Props) {
  const [left, setWaiting] = useCountingDown({ initialTime: WAIT });
  const { run: send } = useRequest(
    () => sendCheckCode({ app_user_num: Number(userId), phone: phone ?? '', type: 'Tamblo零售APP' }),
    { onSuccess: () => setWaiting(true), onError },
  );

  const sendAtOnce = useEffectEvent(() => {
    if (autoSend && phone) void send();
  });
  useEffect(() => sendAtOnce(), []);

  const isWaiting = left > 0;
  const disabled = isWaiting || !phone;
  return (
    <Text
      role="button"
      aria-disabled={disabled}
      size="h4"
      color={disabled ? 'light' : 'dark'}
      onPress={disabled ? undefined : () => void send()}
    >
      {isWaiting ? $t({ defaultMessage: '重新发送{left}s' }, { left }) : $t({ defaultMessage: '发送验证码' })}
    </Text>
  );
}
