// The same matches in the browser: a phone and a server must agree to the last digit.
import './recorded-matches.test'
import './recorded-duels.test'
