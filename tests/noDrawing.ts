/** Takes the place of the icon set's drawings, which no test looks at. */
export default [];
