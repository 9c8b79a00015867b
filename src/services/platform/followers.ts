/** Those who want to know when something has changed. */
export function createFollowers() {
  const followers = new Set<() => void>();
  return {
    /** Calls at each change, until the returned function is called. */
    follow(follower: () => void): () => void {
      followers.add(follower);
      return () => void followers.delete(follower);
    },
    tell(): void {
      for (const follower of [...followers]) follower();
    },
  };
}
