/**
 * Lays out the phone beside its control panel. The iframe is 844px high or less if the window is
 * low: at 800px it gets 724, and the bar (24) and borders (20) bring the phone to 768. From 1240px
 * the panel has two columns, filled downwards three sections at a time, so the order of the
 * sections decides their place. Below 850px the bar and panel vanish and the iframe fills the
 * window; that limit equals the 390 + 360 + 100 of hasRoomForStand, so the two have to change
 * together.
 */
export const standStyles = `
  .stand {
    display: grid;
    grid-template-columns: auto 360px;
    place-content: center;
    gap: 48px;
    height: 100vh;
    background: var(--page);
    font: var(--type-body);
    color: var(--text);
  }
  .phone {
    overflow: hidden;
    align-self: center;
    border: 10px solid #1d2831;
    border-radius: 44px;
    background: #1d2831;
    box-shadow: 0 16px 48px rgb(29 40 49 / 25%);
  }
  .bar {
    height: 24px;
    background: #333e48;
  }
  iframe {
    display: block;
    width: 390px;
    height: min(844px, 100vh - 76px);
    border: 0;
    background: var(--page);
  }
  .panel {
    display: grid;
    align-content: safe center;
    gap: var(--gap-3);
    box-sizing: border-box;
    max-height: 100vh;
    padding: var(--gap-4) var(--gap-1);
    overflow: auto;
  }
  section {
    display: grid;
    gap: var(--gap-2);
    padding: var(--gap-4);
    border-radius: var(--radius-card);
    background: var(--surface);
    box-shadow: var(--shadow-card);
  }
  h2 {
    margin: 0 0 var(--gap-1);
    font: var(--type-h3);
  }
  .row {
    display: flex;
    flex-wrap: wrap;
    gap: var(--gap-2);
  }
  .row input {
    flex: 1 1 140px;
    min-width: 0;
  }
  .list {
    display: grid;
    gap: var(--gap-1);
    color: var(--text-soft);
    overflow-wrap: anywhere;
  }
  summary {
    cursor: pointer;
  }
  a {
    color: var(--accent-strong);
  }
  label {
    display: flex;
    justify-content: space-between;
    align-items: center;
    gap: var(--gap-4);
    min-height: 32px;
  }
  button, input, select {
    min-height: 32px;
    padding: 0 var(--gap-3);
    border: 1px solid var(--line-strong);
    border-radius: var(--radius-control);
    background: var(--surface);
    font: inherit;
    color: inherit;
  }
  button {
    border-color: transparent;
    background: var(--surface-soft);
    cursor: pointer;
  }
  button:hover {
    background: var(--accent-soft);
  }
  label input:not([type='checkbox']) {
    width: 110px;
  }
  [type='checkbox'] {
    width: 20px;
    min-height: 20px;
    accent-color: var(--accent-strong);
  }
  @media (min-width: 1240px) {
    .stand {
      grid-template-columns: auto 732px;
    }
    .panel {
      grid-template: repeat(3, auto) / 1fr 1fr;
      grid-auto-flow: column;
    }
    section {
      align-content: start;
    }
  }
  @media (max-width: 849px) {
    .stand {
      display: block;
    }
    .phone {
      border: 0;
      border-radius: 0;
    }
    .bar, .panel {
      display: none;
    }
    iframe {
      width: 100vw;
      height: 100vh;
    }
  }
`;
