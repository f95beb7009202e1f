/** A signature, as phones store it: a PNG in Base64. */
export const scribble = [
  'iVBORw0KGgoAAAANSUhEUgAAALQAAAA8AQAAAADnVa0qAAABOElEQVR42u2UsW3EMAxFaRiIS42gUVRkqVSRgytSZiUjFyBr',
  '0LgFdEijQtDPkVJs4Cx1aQJEnZ8o8vOTMKF5Av3z3+bJt3k0HT52OHU4uzuanfKn+wLJqp7naUdEHmCNT+5lw0xkgNkLz44l',
  'UFRlIpqQBq2bbXQSaEWaxwg2xQebLDRQCFbMrvI8JfLS3gLgmobq2xtOwQILmVcAqzyqnNkjEWntiyhV/onwKDVJxc8jNh4n',
  'IAxgcoA0UPgZ2UDvZoskbwq/ANWJxVXXf/ipGgmIsspXYHco7nO/3pxq7YNw3+YfrsEj8G7bnDs8mDaPHZ47eZr7HGqnpDO+',
  'fftNvyyT+E8D1O1A+BJ/dKO2o/GMs1qsQ1wEl/mGh0kXrWx7LjUCIco9Ex30lJzuwEPNedC/HPDf+W98A6xTxoKDbG/cAAAA',
  'AElFTkSuQmCC',
].join('');
