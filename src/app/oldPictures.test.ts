import { removeOldPictures } from '#/app/oldPictures.native';

/** The files of the phone, with the times of their last change. */
const mockFiles = new Map<string, number>();
jest.mock('expo-file-system', () => {
  class File {
    name = '';
    modificationTime?: number;
    delete = () => mockFiles.delete(this.name);
  }
  class Directory {
    exists: boolean;
    constructor(_: string, folder: string) {
      this.exists = folder === 'ImagePicker';
    }
    list = () =>
      Array.from(mockFiles, ([name, modificationTime]) => Object.assign(new File(), { name, modificationTime }));
  }
  return { File, Directory, Paths: {} };
});

test('old pictures are removed, except those of unfinished documents', async () => {
  const before = Date.now() - 90_000_000;
  mockFiles.set('sent.jpg', before).set('unfinished.jpg', before).set('new.jpg', Date.now());
  localStorage.setItem('persist:cart#1', JSON.stringify([{ url: 'file:///cache/ImagePicker/unfinished.jpg' }]));
  await removeOldPictures();
  expect([...mockFiles.keys()]).toEqual(['unfinished.jpg', 'new.jpg']);
});
