import { settings } from '../../settings/settings';

export interface IVideo {
  id: number;
  caption: string;
  url: string;
  description: string;
}

const urlOf = (file: string) => `${settings.webSiteUrl}/videos/${encodeURIComponent(file)}`;

export const VIDEOS: IVideo[] = [
  {
    id: 0,
    caption: 'Create a Kitchen',
    url: urlOf('1.Create-a-Kitchen.mp4'),
    description:
      'Open the Home Chefs tab and start your own kitchen. Register with Facebook, or with your name, e-mail address ' +
      'and a password. Choose whether you cook for friends and family or run the kitchen as its cook, then complete ' +
      "your kitchen's profile.",
  },
  {
    id: 1,
    caption: 'Post Menu',
    url: urlOf('2.Post-Menu.mp4'),
    description:
      'Create a new menu: name the dish, set the time until which you take orders and the time at which delivery ' +
      'starts, say how many servings there are and what one costs. Choose a category, describe the dish and add photos.',
  },
  {
    id: 2,
    caption: "Select Today's Menu",
    url: urlOf("3.Select-Today's-Menu.mp4"),
    description:
      "Choose today's dishes from the menus you have posted before. Share the whole menu or a single dish, or create " +
      'a new menu.',
  },
  {
    id: 3,
    caption: 'Orders Management',
    url: urlOf('4.Order-Management.mp4'),
    description:
      'Move an order through its steps: preparing, prepared, dispatched if you deliver it yourself, and completed. ' +
      'Each step tells the customer how far the order is.',
  },
];
