/** A small page for people, in the look of the app. */
export const page = (title: string, body: string): string => `<!doctype html>
<html lang="en">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${title} – Kitchnest</title>
<link rel="icon" href="/site/logo.svg">
<link rel="stylesheet" href="/site/look.css">
</head>
<body>
${body}
</body>
</html>
`;

/**
 * The picture has an empty alt text because the name stands right beside it; screen readers would
 * otherwise say it twice.
 */
export const logo = '<span class="logo"><img src="/site/logo.svg" alt="" width="28" height="28">Kitchnest</span>';

/**
 * `picture` is a file name below /site/. Title and text go in unescaped, so callers must escape
 * whatever is not fixed text.
 */
export const notice = (title: string, text: string, picture: string): string =>
  page(
    title,
    `<main class="notice">${logo}<img src="/site/${picture}" alt="" width="180"><h1 class="title">${title}</h1><p class="soft">${text}</p></main>`,
  );
