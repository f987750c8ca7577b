# Writes the resource list of all icons that the sources name. Our own drawings (src/controls/icons) come before the
# theme's; small ones are taken along where the theme has them.
#   cmake -DSOURCES=folder -DDRAWINGS=folder -DTHEME=folder -DOUTPUT=icons.qrc -P EmbedIcons.cmake
file(GLOB_RECURSE files ${SOURCES}/*.cpp ${SOURCES}/*.h)
set(names)
foreach(file IN LISTS files)
  file(READ ${file} text)
  string(REGEX MATCHALL "\"[a-z0-9_-]+\"" words "${text}")
  list(APPEND names ${words})
endforeach()
list(REMOVE_DUPLICATES names)
list(SORT names)

set(entries)
foreach(name IN LISTS names)
  string(REPLACE "\"" "" name "${name}")
  foreach(size 22 16)
    foreach(file "${DRAWINGS}/${name}.svg" "${THEME}/actions/${size}/${name}.svg"
            "${THEME}/places/${size}/${name}.svg" "${THEME}/mimetypes/${size}/${name}.svg")
      if(EXISTS "${file}")
        string(APPEND entries "<file alias=\"${size}/${name}\">${file}</file>\n")
        break()
      endif()
    endforeach()
  endforeach()
endforeach()
file(CONFIGURE OUTPUT ${OUTPUT} CONTENT "<RCC><qresource prefix=\"/icons\">\n${entries}</qresource></RCC>\n" @ONLY)
