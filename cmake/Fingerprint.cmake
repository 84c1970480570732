# Writes a text to OUTPUT that changes with the files that match PATTERN and with NAMES, a hash of their names.
file(GLOB_RECURSE files "${PATTERN}")
set(hashes ${NAMES})
foreach(file ${files})
  file(MD5 ${file} hash)
  string(APPEND hashes ${hash})
endforeach()
string(MD5 fingerprint "${hashes}")
file(WRITE ${OUTPUT} ${fingerprint})
