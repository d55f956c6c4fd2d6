// Before the first shell.
[chara_new id=captain name="กัปตันระฆัง"]
#captain
พอน้ำลง ทะเลก็ทิ้งเปลือกหอยใหญ่ๆ ไว้ [w]ลองเอาหูแนบดูสิ[p]
มีใครรออยู่ข้างใน! [r]เปิดเลย[p]
