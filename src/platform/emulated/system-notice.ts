import { createAnimation } from '@ionic/core/components';

const LASTS = 6000;

/** A notice of the phone's, as it comes for an app in the background. Tells whether it was tapped. */
export function showSystemNotice(message: string): Promise<boolean> {
  const notice = document.createElement('button');
  notice.type = 'button';
  notice.className = 'system-notice';
  notice.textContent = message;
  noticeList().prepend(notice);
  void createAnimation().addElement(notice).duration(250).fromTo('transform', 'translateY(-120%)', 'none').play();

  return new Promise((resolve) => {
    const end = (wasTapped: boolean) => {
      notice.remove();
      resolve(wasTapped);
    };
    notice.addEventListener('click', () => end(true));
    const fade = () => setTimeout(() => end(false), LASTS);
    // While another tab is in front nobody sees it.
    if (document.hidden) document.addEventListener('visibilitychange', fade, { once: true });
    else fade();
  });
}

function noticeList(): Element {
  const list = document.querySelector('.system-notices') ?? document.createElement('div');
  list.className = 'system-notices';
  document.body.append(list);
  return list;
}
