export const vatChoices = [0, 1, 10, 20].map((key) => ({ key, label: `%${key}` }));
