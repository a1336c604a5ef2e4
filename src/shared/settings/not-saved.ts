/** The reason for a refusal in the settings. */
export const notSaved = 'Error saving your changes... Please try again.';
