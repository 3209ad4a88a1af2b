import { fieldsOf } from './phone-http';

it('hands the fields of a form to the phone in their order, a file as text', async () => {
  const form = new FormData();
  form.append('key', 'photos/1.jpg');
  form.append('file', new File(['photo'], '1.jpg', { type: 'image/jpeg' }));
  expect(await fieldsOf(form)).toEqual([
    { key: 'key', value: 'photos/1.jpg', type: 'string' },
    { key: 'file', value: btoa('photo'), type: 'base64File', contentType: 'image/jpeg', fileName: '1.jpg' },
  ]);
});
