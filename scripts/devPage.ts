interface Opening {
  route: string;
  params: object;
  /** The user to sign in, if there is none yet. */
  user: string;
}

interface Navigation {
  navigate: (route: string, params: object) => void;
  getState: () => { index: number; routes: { name: string }[] };
}

interface Fiber {
  memoizedProps?: { navigation?: Navigation };
  child?: Fiber;
  sibling?: Fiber;
}

/** Signs in with the forms and opens the screen. Runs in the page, so it can't use other parts of this file. */
export async function openAtStart({ route, params, user }: Opening): Promise<void> {
  const field = (placeholder: string) =>
    document.querySelector<HTMLInputElement>(`input[placeholder="${placeholder}"]`);
  const fill = (input: HTMLInputElement, text: string) => {
    Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!.set!.call(input, text);
    input.dispatchEvent(new Event('input', { bubbles: true }));
  };
  const press = (text: string) =>
    [...document.querySelectorAll<HTMLElement>('[role=button],[role=tab]')]
      .find(({ textContent }) => textContent === text)
      ?.click();
  const navigationIn = (fiber?: Fiber): Navigation | undefined =>
    fiber && (fiber.memoizedProps?.navigation ?? navigationIn(fiber.child) ?? navigationIn(fiber.sibling));
  /** Returns the navigation once a signed-in user has reached the first screen. */
  const arrived = () => {
    const root = (document.getElementById('root') ?? {}) as Record<string, Fiber>;
    const key = Object.keys(root).find((name) => name.startsWith('__reactContainer'));
    const navigation = key ? navigationIn(root[key]) : undefined;
    const { index, routes } = navigation?.getState() ?? { index: 0, routes: [] };
    return routes[index] && routes[index].name !== 'launch' ? navigation : undefined;
  };
  const pause = () => new Promise((resolve) => setTimeout(resolve, 50));

  while (!arrived()) {
    const [bookCode, name, password] = ['输入账套号', '用户名或手机号', '密码'].map(field);
    if (bookCode) {
      fill(bookCode, '10001');
      await pause();
      press('确定');
    } else if (name && password) {
      if (user.startsWith('139')) press('批发客户');
      fill(name, user);
      fill(password, 'demo1234');
      await pause();
      press('登录');
    }
    // Waits for the back office, after whose answer the form closes.
    for (let i = 0; i < 40 && (bookCode ?? name)?.isConnected; i++) await pause();
    await pause();
  }
  if (route) arrived()?.navigate(route, params);
}
