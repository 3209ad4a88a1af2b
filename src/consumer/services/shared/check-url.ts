/** Makes a link whole: "kitchnest.com" becomes "http://kitchnest.com". */
export function checkURL(link: string): string {
  return link.includes('http') ? link : `http://${link}`;
}
