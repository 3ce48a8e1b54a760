/** The address of the application's page. It exists only inside the window. */
export const PAGE_ADDRESS = 'http://trivane.localhost';
