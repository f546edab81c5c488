# Lists the names of the TEXTS in the file NAMES. It stays untouched as long as the names do.
file(READ ${TEXTS} texts)
string(REGEX MATCHALL "\nTEXT\\([A-Za-z0-9_]+" names "${texts}")
list(TRANSFORM names REPLACE "\nTEXT" "TEXT_NAME")
list(JOIN names ")\n" names)
file(CONFIGURE OUTPUT ${NAMES} CONTENT "${names})\n" @ONLY)
