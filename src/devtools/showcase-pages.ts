import { basicPages } from './basic-pages';

/** The showcase's menu in a release. The demonstration and development builds have a longer one. */
export const showcasePages = basicPages;
